// MainController: the hub's home page: its banners, entries and blocks of rooms, which it asks for every few
// minutes; and what its pictures lead to.
//
//   MainController::GetInstance()->JumpToScene(room); // opens the page of the room
#pragma once

#include "net/http/UntilThere.h"
#include "ui/mvc/BaseController.h"

class HomeBannerData;
class HomeTabList;
class HomeTitleData;
class JumpTabData;
class MainProxy;
class MainView;
class NewMainButtonData;
class RefreshListData;
class RoomData;
class SceneListData;

class MainController final : public brask::uikit::BaseController {
    DESCRIBED(MainController)

    static Ref<MainController> GetInstance() { return instance; }

    void Init() override;

    // -- The rooms of a tab ----------------------------------------------------------------------------------
    // `count` rooms from the one numbered `begin`, from 1: those that are there first, then more from the
    // server. `action` gets an unset list when there are no more, `failed` is called when they don't come.
    using Rooms = List<Shared<RoomData>>;
    void GetListData(const Shared<HomeTabList>& tab, int page, const Callback<Rooms>& action,
                     int count, int begin, bool isload, const Callback<>& failed = {});
    bool IsGetAllData(const Shared<HomeTabList>& tab) const;

    // -- Where taps lead -------------------------------------------------------------------------------------
    void JumpToScene(const Shared<RoomData>& roomData);
    void JumpTabToScene(const Shared<JumpTabData>& jumpTabData); // of a banner
    void ToUserInfo(const std::string& user_id);                 // somebody's page, and back

    void GetHomeGridData(); // the page's large buttons
    void AskForMissing();   // asks for the parts that haven't come

private:
    void OnOpenMainView();
    void CloseMainUi(const Any& isDestroy);
    void ForgetOldData();
    template <class R>
    using AskFor = void (MainProxy::*)(const Callback<List<Shared<R>>>&, const Callback<Json>&);
    template <class R>
    void ShowPart(List<Shared<R>> MainController::* part, AskFor<R> ask,
                  void (MainView::*show)(const List<Shared<R>>&));
    void OnPartFailed(const Json& refusal);
    void OnLikes(const std::string& scene_id, const int& likes);
    void OnOwnRoomChanged(const Shared<SceneListData>& change);
    void OnOwnRoomGone(const Shared<SceneListData>& scene);
    void GetTabList();
    void GetTopBanner();
    void GetHomeTiTleDatas();
    void RequestCom();
    void TakeRooms(const HomeTabList& tab, const RefreshListData& reply);
    void JumpToRoom(const std::string& roomId);

    static inline Ref<MainController> instance;
    Ref<MainProxy> homeProxy;
    Ref<MainView> mainView;
    int request = 0;       // how many parts of the page show
    Retry again_{this, 3}; // for those that were refused
    std::string dataOf_;   // the user for whom the parts came
    double dataSince_ = 0; // when they were asked for
    List<Shared<HomeTabList>> homeTabList;
    List<Shared<HomeBannerData>> homeBannerData;
    List<Shared<HomeTitleData>> homeTitleData;
    List<Shared<NewMainButtonData>> newMainButtonDatas;
};
