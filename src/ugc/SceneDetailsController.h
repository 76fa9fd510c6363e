// SceneDetailsController: the page that tells of a room, whose button leads there. RoomDoors does so without the page.
//
//   SceneDetailsController::GetInstance()->JumpToRefreshScene(room, 1); // opens the page
//
// Not in use yet: GetSceneId.
#pragma once

#include "assets/scenebundle/AssetSourceFrom.h"
#include "core/events/Watcher.h"
#include "core/util/Latest.h"
#include "net/http/UntilThere.h"
#include "ui/mvc/BaseController.h"

class ABLoaderTeam;
class CircleCommentList;
class CommentData;
class CustomSceneInfo;
class CustomScenesData;
class RoomData;
class SceneDetailInfo;
class SceneDetailsView;
class gooddata;

class SceneDetailsController final : public brask::uikit::BaseController {
    DESCRIBED(SceneDetailsController)

    static Ref<SceneDetailsController> GetInstance() { return instance; }

    void Init() override;

    // -- The page ----------------------------------------------------------------------------------------------
    // `source` is for analytics: 1 a card of the hub, 2 a banner.
    void JumpToRefreshScene(const Shared<RoomData>& roomData, int source);
    // With a `jumpcallback` the page's button does that instead of entering.
    void JudgeToScene(const Shared<RoomData>& roomData, const Callback<>& jumpcallback,
                      const Callback<>& closecallback);
    void CloseScene();
    void ClickCloseScene(); // the user goes back
    void JumpTootherMain(const std::string& masterid);

    void SceneDetailDianZan();  // likes the scene, or no longer
    void SceneDetailShuoCang(); // keeps it, or no longer
    void SetRoomOnlineId(const std::string& roomid);

    // What people say about a scene.
    void GetScenePinLunList(const std::string& scene_id,
                            const Callback<Shared<CircleCommentList>>& action, int page,
                            int pagesize, const Callback<>& failed);
    void ScenePinLun(const std::string& scene_id, const std::string& content,
                     const Callback<Shared<CommentData>>& action, const Callback<>& failed);
    void PinLunDianzan(const std::string& scene_id, const std::string& comment_id,
                       int type, // 0 neither, 1 likes, 2 dislikes
                       const Callback<bool>& answered);
    std::string GetSceneId() const;

    // -- Into the room -------------------------------------------------------------------------------------------
    void ToScene(); // the page's button
    void ToSceneByGoogle(Shared<RoomData> room, int fromtype);
    // Whether its game is there, and the user's VIP level high enough; else it says so.
    static bool MayEnter(const RoomData& room);

    // -- A scene that the shop sells -----------------------------------------------------------------------------
    // Opens its page, whose button buys it.
    void ShowForSale(const std::string& goods_id);
    void OfferCopy(const Shared<gooddata>& goods); // asks whether it is worth its price
    // While its page is open: buys the user a copy, which opens in the scene editor.
    void ToUgcScene(const std::string& goodids);

    // Of the room that was entered last, or is being entered.
    AssetSourceFrom assetSourceFrom = AssetSourceFrom::CDN;
    std::string googlePackName; // the store's asset pack with its bundles, if any
    // The very one of several rooms that the user has chosen on the page, if any.
    static inline std::string Onlineroom_id;

private:
    void OpenScene();
    void _CloseScene();
    void ClearScene();
    void OnViewDestroyed();
    void SceneLoadComplete() { CloseScene(); }

    void GetSceneData(const std::string& room_id, const Callback<>& action);
    void GetSceneDetailData(const std::string& room_id, const Callback<>& action);
    void SetSceneOnline();
    struct Mark; // that the user has tapped
    void Turn(const Mark& mark);
    void Tell(const Mark& mark, const Shared<SceneDetailInfo>& scene);

    // SceneDetailsEntering.cpp.
    void OnDoorOpens(const Shared<RoomData>& room); // wherever it was chosen

    void DownLoad(); // what the room needs
    void GiveUpDownloads();
    void SceneHpDownLoad(const Callback<>& com);
    void GoogleDownLoad(const Callback<>& com);
    void SceneDataDownLoad();
    void LoadSize(const std::string& elename, const int& pro, const bool&, const bool&);

    // SceneDetailsBuying.cpp, in this order.
    void ShowPrice();
    void ToUgc(const std::string& goodis);
    std::string RoomOf(const Json& reply); // where it is shown; "" after an error
    void GetGoodInfor(const std::string& goods_id);
    void EnterRoom(const Json& reply);
    void OnClickBuy();
    Callback<Json> NotBought(); // does nothing once the page is closed
    void OnBuyError(const Json& reply);
    void OnBuyComplete(const std::string& scene_id, const std::function<bool()>& isOpen,
                       const std::function<bool()>& isStill);
    void GetSceneInfor(const std::string& scene_id, const Callback<Json>& cb);
    void OpenCopy(const Shared<CustomScenesData>& scene, const std::string& scene_id);

    static inline Ref<SceneDetailsController> instance;
    Ref<SceneDetailsView> _detailView;
    Shared<RoomData> roomData; // none while no page is open or on its way
    Shared<SceneDetailInfo> sceneDetailInfo;
    Shared<CustomScenesData> customScenesData;
    Shared<CustomSceneInfo> customSceneInfo;
    Shared<ABLoaderTeam> things_; // that are being downloaded for the page's room
    Callback<> jumpcallback, closecallback;
    int source = 3;
    Latest opened_{this};

    Shared<gooddata> offered_; // what the page sells instead of leading into the room
    UntilThere price_{this}, online_{this};
    Shared<gooddata> curgooddata; // what is being bought
    Callback<> tougcok;           // when it is there; none while nothing is being bought
};
