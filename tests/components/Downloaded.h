// HaveDownloaded: a file of content/, as if the server had sent it as the bundle of that name.
#pragma once

#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "engine/files/BundleWriter.h"
#include "engine/files/Content.h"

inline void HaveDownloaded(const std::string& bundle, const std::string& file) {
    engine::BundleWriter writer({.main = file});
    writer.Add(file, *engine::Content::Read(file));
    ResourceManager::GetInstance()->AddSceneBundle(bundle, AssetBundle::Open(*writer.Finish()),
                                                   false);
}
