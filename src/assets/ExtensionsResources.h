// ExtensionsResources: loads what the client brings along in a later frame, for routines to wait for:
//
//   co_await ExtensionsResources::LoadResourcesAsync<Texture>("maps/lake", {this, &Map::Show});
#pragma once

#include "assets/bundles/ResourcesMgr.h"

class ExtensionsResources {
public:
    // `done` gets none when it is missing or something else.
    template <class T>
    [[nodiscard]] static Routine LoadResourcesAsync(std::string path, Callback<Ref<T>> done) {
        co_await NextFrame();
        done(brask::assetmanager::ResourcesMgr::Load<T>(path));
    }
};
