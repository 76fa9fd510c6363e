// ResourceUtility: puts icons into widgets, and fetches clothes and textures of avatars. What is in
// memory already is answered before the call returns.
//
//   ResourceUtility::SetWebIcon(mIcon, good->icon);
//
// Not in use yet: SetWebPhotoIcon.
#pragma once

#include "core/util/NodeOf.h"

namespace engine {
class Picture;
class Texture;
} // namespace engine

namespace VantaClient {

class ResourceUtility {
public:
    using TextureCallback = Callback<Ref<engine::Texture>>;
    using Image = Ref<engine::Picture>;

    // -- A picture that the client brings along; without one the widget stays empty --------------------
    static void SetIcon(const Image& image, const std::string& path, bool addtype = false);
    static void SetIcon(const std::string& path, bool addtype, const TextureCallback& textureAct);

    // -- Pictures of the content server ----------------------------------------------------------------
    static void SetWebIcon(const Image& image, const std::string& iconname,
                           bool setNativeSize = false, const Callback<>& callback = {});
    static void SetWebPhotoIcon(const Image& image, const std::string& address);
    static void GetWebTexture(const std::string& address, const TextureCallback& cb);

    // -- Avatars ---------------------------------------------------------------------------------------
    // A new copy, or none. `showload` shows the spinner meanwhile.
    static void GetCloth(const std::string& clothName, const Callback<std::string, Ref<Node>>& cb,
                         bool loadFromLocal = false, bool showload = false);
    // These two tell when it is there or can't be had.
    static void LoadCloth(const std::string& clothName, const Callback<std::string>& cb,
                          bool isLoadFromLocal = false);
    static void LoadTexture(const std::string& texName, const Callback<std::string>& cb);
    static void GetTextureAsync(const std::string& name, const TextureCallback& loadCompleteCb);
    static void GetMaskTextureAsync(const std::string& name, const TextureCallback& loadCompleteCb);

    static void ClearChildren(const NodeOf& go, int startindex = 0);
};

} // namespace VantaClient
