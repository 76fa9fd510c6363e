// HomeController: the hub's tab bar, and the way back to the hub. RoomDoors leads into rooms.
//
//   HomeController::GetInstance()->BackHome();
#pragma once

#include "hub/HomeTab.h"
#include "room/Whereabouts.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/NewbieGuideConfig.h"

class CustomSceneInfo;
class CustomScenesData;
class HomeView;
class RefreshListData;
class RefreshSceneSpawn;
class RoomData;

class HomeController final : public brask::uikit::BaseController, public Whereabouts {
    DESCRIBED(HomeController)

    static Ref<HomeController> GetInstance() { return instance; }

    void Init() override;

    // -- Into a room: new code calls RoomDoors::Enter --------------------------------------------------------
    // `JumpSceneIndex`: 0 from the hub; `Compelem` runs when the loading view covers everything.
    void JumpToRefreshScene(const Shared<RoomData>& roomData, int JumpSceneIndex = 0,
                            const Callback<>& Compelem = {}, bool IsReconnect = false,
                            const Shared<CustomScenesData>& customScenesData = {},
                            const Shared<CustomSceneInfo>& customSceneInfo = {});
    // Its scene is built: brings the avatar, and joins the others.
    void InToScene(const Shared<RoomData>& roomData, const Ref<RefreshSceneSpawn>& spawn);

    // To the one after `data` in this list, if there is one.
    void PKIntoLoadModel(const Shared<RoomData>& data);
    Shared<RefreshListData> refreshListData;

    // -- And out of it ------------------------------------------------------------------------------------------
    void BackHome(const Callback<>& action = {}, int type = 0); // to the hub
    void BackHome1(const Callback<>& com);                      // to go on to another room
    // Gives up entering a room: back to the tab where the user was, or on to what is wanted in the hub.
    void BackHomeFromLoading(const Callback<>& atHome = {});
    // Runs `then` in the hub, wherever the user is. They may choose to stay there.
    void ToHub(const Callback<>& then);
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;
    void StayOut();  // leaves a page that is a room, before anything of it has loaded
    void ComeBack(); // to the hub, for who is refused elsewhere and has no place

    void TellNews(const Shared<RoomData>& left); // what the hub tells after a room was left

    using Pages = std::vector<Ref<brask::uikit::IView>>;
    // Those of them that would lie over the hub: all but its tabs, what stands beside them, and what comes from the system.
    static void CloseOverHub(Pages pages);
    // Shows a tab of the hub with nothing over it, whatever was open.
    static void ShowTab(HomeTab tab);

    // -- The create hub, which covers the tab `last` until it closes --------------------------------------------
    void OpenUgc(HomeTab last);
    void CloseUgcCallBack();

    // -- The guide through the small world: features say which of their buttons it points at -----------------
    void WorldGuide(const Ref<Node>& button);
    // The same for those who have just made their avatar.
    void WorldGuideNew(const Ref<Node>& button);
    void WorldGuideNewUser(); // points at that button now

    Shared<RoomData> roomData; // the room that is entered or was; none in the hub
    HomeTab mLastHOmeTab{};

private:
    void OnOpenHomeView(const Any& tab);
    void OnOpenHomeViewFirst(const Any& tab);
    void OnCloseView(const Any& isDestroy);
    bool IsPage() const; // not a place, but a page that is a room
    void OnPageOver();
    void HideBar();
    void ShowBar();

    void TurnHome(const Callback<>& atHome, HomeTab tab = HomeTab::home);
    void SetWorldGuide();
    void PointAt(GuideType guide, const Ref<Node>& button);

    static inline Ref<HomeController> instance;
    Ref<HomeView> homeView;
    HomeTab lasttougc{};

    bool OpenHomeViewFirstIs = false; // since the login, and the guide hasn't begun
    bool mNewbieGuideIsUser = false;  // the guide was asked for already
    Ref<Node> mWolrdGuideObj, mWorldGuideNew;
};
