// WebController: requests of the API that nothing sends yet. What the client asks for is in the proxies of its features.
#pragma once

#include "core/Singleton.h"

class CircleReplyList;
class ClothElementData;

namespace engine {
class Texture;
}

class WebController final : public CSingletion<WebController> {
    DESCRIBED(WebController)

    void GetMusicGameReplyList(const std::string& post_id, const std::string& comment_id,
                               const Callback<Shared<CircleReplyList>>& callback, int page,
                               int pageSize);
    void GetGameData(const std::string& game_id, const std::string& room_id,
                     const Callback<Json>& callback);
    void ElementMineTop(const std::string& element_id, const std::string& type,
                        const Callback<bool>& callback); // whether it worked
    using Clothes = const Callback<List<Shared<ClothElementData>>>&;
    void GetClothMine(const std::string& uid, Clothes callback);
    void GetUserMould(const std::string& uid, Clothes callback);

    // The callback gets the address on the server, and the picture as it was sent.
    using Sent = Callback<std::string, Ref<engine::Texture>>;
    static void UpLoadImage(const Ref<engine::Texture>& defTexture, const Sent& callback,
                            bool isDownLoad); // whether the picture goes into the cache, too
    static void GetImageFromGallery(const Sent& callback); // the user chooses one
};
