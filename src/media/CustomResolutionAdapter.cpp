#include "media/CustomResolutionAdapter.h"

namespace brask::opt {

DESCRIBE(CustomResolutionAdapter, MonoSingleton<CustomResolutionAdapter>)

void CustomResolutionAdapter::InitOnAwake() { NotYetBuilt(); }

} // namespace brask::opt
