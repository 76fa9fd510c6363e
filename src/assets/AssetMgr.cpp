/*
 * Holds the untemplated loads of AssetMgr; LoadText answers with a Failure, not empty text.
 */
#include "assets/AssetMgr.h"

Ref<Object> AssetMgr::Load(const Type&, const std::string&, LoadAssetPath, LoadAssetSuffix, bool) {
    return NotYetBuilt();
}

Result<std::string> AssetMgr::LoadText(const std::string&) {
    NotYetBuilt();
    return engine::Failure("no packages yet");
}
