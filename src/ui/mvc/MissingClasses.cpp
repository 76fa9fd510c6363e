/*
 * Tells a class that is missing on purpose from one that was forgotten, by looking up its name in
 * two fixed lists. The functions share no state and no name is in both lists, so at most one of
 * them says yes. If both say no, the name is simply not listed here, which doesn't prove that its
 * class exists.
 */
#include "ui/mvc/MissingClasses.h"

#include <unordered_set>

namespace brask::uikit {

using Names = std::unordered_set<std::string_view>;

// The set is built at the first call and kept. Its string_views point at literals, which live as
// long as the program; a name made at run time must not be put in.
bool MissingClasses::IsOfScripts(std::string_view name) {
    static const Names names = {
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
        // The older card: ImageCardController opens the newer one.
        "ImageCardView", "ImageCardProxy", "ImageCardDataModel"};
    // Exact match, case included: "ImageCardView" is found, "ImageCard2View" is not.
    return names.contains(name);
}

// Take a name out when you build its class and put that on its area's list.
bool MissingClasses::IsToCome(std::string_view name) {
    // The spelling must be that of the id, odd or not, as in "MyQRCodeDataMadel".
    static const Names names = {"ChatView",
                                "MyMessMoShengRenChatView",
                                "ChatShortcutsController",
                                "MyMessMoShengRenChatProxy",
                                "ChatShortcutsProxy",
                                "QRCodeScanProxy",
                                "MyQRCodeProxy",
                                "UIPartyHouseProxy",
                                "MyMessMoShengRenChatDataModel",
                                "ChatShortcutsDataModel",
                                "UIBagCtrDataModel",
                                "QRCodeScanDataModel",
                                "MyQRCodeDataMadel"};
    return names.contains(name);
}

} // namespace brask::uikit
