#include "assets/pool/MySpriteAtlasLoader.h"

namespace brask::utils {

DESCRIBE(MySpriteAtlasLoader, MonoSingleton<MySpriteAtlasLoader>)

void MySpriteAtlasLoader::ClearCache() { NotYetBuilt(); }

} // namespace brask::utils
