#include "assets/bundles/GAssetBundle.h"

namespace brask::assetmanager {

DESCRIBE(GAssetBundle, Record)

void GAssetBundle::Retain() { NotYetBuilt(); }
void GAssetBundle::Release() { NotYetBuilt(); }
void GAssetBundle::Retain(const Ref<Object>&) { NotYetBuilt(); }
void GAssetBundle::Release(const Ref<Object>&) { NotYetBuilt(); }
bool GAssetBundle::isUnused() { return NotYetBuilt(); }
bool GAssetBundle::isUnusedIgnoreTimeLife() { return NotYetBuilt(); }

} // namespace brask::assetmanager
