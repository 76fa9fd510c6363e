#include "scene/ColliderMain.h"

void ColliderMain::SetGobj(const Ref<HGObject>&) { NotYetBuilt(); }
