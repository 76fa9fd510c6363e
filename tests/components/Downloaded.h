// HaveDownloaded: a file of content/, as if the server had sent it as the bundle of that name. There it may have another
// name, which whoever looks for it knows it by.
#pragma once

#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "engine/files/BundleWriter.h"
#include "engine/files/Content.h"

inline void HaveDownloaded(const std::string& bundle, const std::string& file,
                           const std::string& as = "") {
    const std::string name = as.empty() ? file : as;
    engine::BundleWriter writer({.main = name});
    writer.Add(name, *engine::Content::Read(file));
    ResourceManager::GetInstance()->AddSceneBundle(bundle, AssetBundle::Open(*writer.Finish()));
}
