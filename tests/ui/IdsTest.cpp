/*
 * Checks the tables of ids against the classes that are registered, and pins some ids to their
 * numbers. The first test goes through the names of views, controllers, proxies and models and
 * asks the type registry for a class of the same name; where there is none, the name has to stand
 * in the list left to scripts. The second test needs no registry. It compares enumerators with
 * numbers written out by hand, and it alone looks at GameCustomEvent.
 */
#include "app/Classes.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"

#include <gtest/gtest.h>

#include <set>

using brask::events::GameCustomEvent;

// Every id leads somewhere: to a class, or to the scripts, which may bring what the client has no class for.
TEST(Ids, EachNameHasAClassOrIsLeftToScripts) {
    const std::set<std::string_view> ofScripts = {
        "MainButtomView", "FootballView", "HospitalView", "GardenView", "UgcShopView", "SKGameView",
        "SKGameOverView", "SwimView", "SchoolLrunView", "ReleasePublicRoomView",
        "ReleasePublicRoomSettingView", "CameraFovView", "PlotSellView", "DanmuView",
        "UIFollowPlayersView", "UIAnimRecordView", "UIPokerView", "UISetUserInfoView",
        "UIInviteRewardView", "LoadViewFall", "UIMakeUpGameView", "FootballController",
        "ReleasePublicRoomController", "ReleasePublicRoomSettingController", "CameraFovController",
        "PlotSellController", "DanmuController", "UIFollowPlayersController",
        "UIAnimRecordController", "UIPokerController", "UISetUserInfoController",
        "UIInviteRewardController", "UIMakeUpGameController", "FootballProxy", "HospitalProxy",
        "UIAnimRecordProxy", "UIInviteRewardProxy", "UserInfoModel", "MainDataModel",
        "CommonBuildSceneData", "FootballDataModel", "HospitalDataModel",
        // These belong to the older card: ImageCardController opens the newer one.
        "ImageCardView", "ImageCardProxy", "ImageCardDataModel",
        // Other classes do the work of these.
        "ChatView", "MyMessMoShengRenChatView", "ChatShortcutsController",
        "MyMessMoShengRenChatProxy", "ChatShortcutsProxy", "QRCodeScanProxy", "MyQRCodeProxy",
        "UIPartyHouseProxy", "MyMessMoShengRenChatDataModel", "ChatShortcutsDataModel",
        "UIBagCtrDataModel", "QRCodeScanDataModel", "MyQRCodeDataMadel"};
    // The registry has to be filled before Type::Find is asked, or names that do have a class
    // would look as if they had none.
    RegisterClasses();
    // Exactly one of the two must hold for each name. "FootballView" is in the list, so finding a
    // class for it fails the test just as a missing class does for a name outside the list.
    // Whoever adds a class for a listed name must take the name off the list.
    for (const auto* names : {&NamesOf(EnumUIView{}), &NamesOf(EnumUIController{}),
                              &NamesOf(EnumgGameProxy{}), &NamesOf(EnumGameModel{})})
        for (const auto& [id, name] : names->Values())
            EXPECT_NE(Type::Find(name) != nullptr, ofScripts.contains(name))
                << names->Name() << " " << id << " " << name;
}

// Servers and scripts know these numbers.
TEST(Ids, HaveTheirNumbers) {
    // A few entries from each enum are enough to notice when its numbering shifts. If a number
    // differs here, change the enum back and not the expected value.
    struct {
        std::string_view name;
        long long expected, actual;
    } cases[] = {
        {"ChannelLoginView", 43, int(EnumUIView::ChannelLoginView)},
        {"MoreView", 234, int(EnumUIView::MoreView)},
        {"UIJumpToShopController", 197, int(EnumUIController::UIJumpToShopController)},
        {"AccusationController", 208, int(EnumUIController::AccusationController)},
        {"ParkourProxy", 59, int(EnumgGameProxy::ParkourProxy)},
        {"TaskFunModel", 61, int(EnumGameModel::TaskFunModel)},
        {"DEFAULT", -1, int(GameCustomEvent::DEFAULT)},
        {"OPEN_LOGIN_VIEW", 3, int(GameCustomEvent::OPEN_LOGIN_VIEW)},
        {"LandScapeChange", 288, int(GameCustomEvent::LandScapeChange)},
        {"OPEN_NewbieGuide_VIEW", 364, int(GameCustomEvent::OPEN_NewbieGuide_VIEW)},
        {"SHOW_OTHER_PAGE_RAY", 527, int(GameCustomEvent::SHOW_OTHER_PAGE_RAY)},
    };
    for (const auto& one : cases)
        EXPECT_EQ(one.actual, one.expected) << one.name;
}
