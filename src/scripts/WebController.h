// WebController: requests that the client itself doesn't send. They keep the names by which scripts that updates bring may
// ask for them, once ScriptKit.cpp lists them. All that the client asks for is in the proxies of its features.
#pragma once

#include "core/Singleton.h"

struct CFG_Vantor_Gifts;
struct TShowList;
class BagList;
class BagTab;
class BuildElementItemData;
class CircleCommentList;
class CircleReplyList;
class ClothElementData;
class FriendList;
class GetMusicConfigData;
class MasterData;
class MusicList;
class RTCElementSegment;
class RefreshListData;
class RunBallListData;
class SceneListData;

namespace engine {
class Texture;
}

// What is liked.
ENUM(EPathFrom, room, musicGame)

class WebController final : public CSingletion<WebController> {
    DESCRIBED(WebController)

    template <class R>
    using One = const Callback<Shared<R>>&;
    template <class R>
    using Many = const Callback<List<Shared<R>>>&;
    using Worked = const Callback<bool>&; // hears whether it worked
    // Whether it worked, then the id in the bag and the item's; "" when it didn't, which the user reads.
    using Made = const Callback<bool, std::string, std::string>&;

    void GetFriendList(Many<FriendList> callback, int page);
    // Turns it on or off; the callback hears 1 for on.
    void DianZan(const std::string& post_id, const Callback<int>& callback, EPathFrom ePathFrom);
    void GetSceneCommentList(const std::string& post_id, One<CircleCommentList> callback, int page,
                             int pageSize);
    void GetMusicGameReplyList(const std::string& post_id, const std::string& comment_id,
                               One<CircleReplyList> callback, int page, int pageSize);
    void GetRunBallListData(Many<RunBallListData> callback, int page);
    void GetGameData(const std::string& game_id, const std::string& room_id,
                     const Callback<Json>& callback);
    void GetActionList(const std::string& type, const Callback<Json>& callback, bool isload);
    void GetTShowList(One<TShowList> callback);
    void GetShowFileList(const Callback<List<Text>>& callback);
    void GetShowMusicList(Many<MusicList> callback);
    void GetShowSceneListData(int page, One<RefreshListData> callback, bool isload);
    void GetSceneMineData(int page, Many<BuildElementItemData> callback, bool isload,
                          int scene_status);
    void GetKTVMusicList(Many<GetMusicConfigData> callback, bool isload); // not called for none
    void GetBagTabList(Many<BagTab> callback);
    void BagUseFun(const std::string& bag_id, int use_num, Worked callback);
    void BagClicFun(const std::string& bag_id);                     // it isn't new any more
    void ShopGoodsBuySpecoal(const std::string& js, Made callback); // JSON of the goods
    void GetGiftList(Many<CFG_Vantor_Gifts> callback);
    void GiftSend(const std::string& uid, const std::string& gifts_id, int gift_num,
                  One<MasterData> callback); // who has got it
    void PetsFollowSimple(const std::string& pets_id, const std::string& type,
                          const Callback<>& act); // "1": it follows, "2": it stays
    void GetSceneList(const std::string& uid, int page, Many<SceneListData> callback);
    void ElementMineTop(const std::string& element_id, const std::string& type, Worked callback);
    void GetMouldDataByElementId(const std::string& id, One<RTCElementSegment> callback);
    void GetClothMine(const std::string& uid, Many<ClothElementData> callback);
    void GetUserMould(const std::string& uid, Many<ClothElementData> callback);
    void UserInfoSet(const std::string& pro, const std::string& proData); // one property

    // The callback gets the address on the server, and the picture as it was sent.
    using Sent = Callback<std::string, Ref<engine::Texture>>;
    static void UpLoadImage(const Ref<engine::Texture>& defTexture, const Sent& callback,
                            bool isDownLoad);              // also into the cache of pictures
    static void GetImageFromGallery(const Sent& callback); // the user chooses one
};
