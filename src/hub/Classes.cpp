/*
 * Makes the hub's classes known to the engine, all in one function that runs through them feature
 * by feature. Before the lists it ties the hub to shared services: it offers HomeController as a
 * place to Whereabouts and drops stored data after a reconnect. Between and after the lists come
 * the team's commands and the two scene components, which need more than their type registered.
 */
#include "hub/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"
#include "core/events/Watcher.h"
#include "hub/HomeController.h"
#include "hub/HomeView.h"
#include "hub/MainController.h"
#include "hub/MainMoreInfo.h"
#include "hub/MainProxy.h"
#include "hub/MainScrollRect.h"
#include "hub/MainView.h"
#include "hub/NewMainController.h"
#include "hub/NewMainView.h"
#include "hub/SliderObjRotate.h"
#include "hub/WorldCover.h"
#include "hub/activities/MainHomeActivityCenterController.h"
#include "hub/activities/MainHomeActivityCenterProxy.h"
#include "hub/activities/MainHomeActivityCenterView.h"
#include "hub/banners/TopBannerItem.h"
#include "hub/banners/TopBannerNode.h"
#include "hub/banners/TopBannerStarters.h"
#include "hub/boxes/BlindBoxParts.h"
#include "hub/boxes/EyelessBoxBinderComponent.h"
#include "hub/boxes/EyelessBoxControllers.h"
#include "hub/boxes/EyelessBoxFirstMono.h"
#include "hub/boxes/EyelessBoxFirstProxy.h"
#include "hub/boxes/EyelessBoxRewardMono.h"
#include "hub/boxes/EyelessBoxScondMono.h"
#include "hub/boxes/EyelessBoxViews.h"
#include "hub/doors/JumpInSceneCtr.h"
#include "hub/doors/JumpSceneComponent.h"
#include "hub/entries/HomeGridNode.h"
#include "hub/entries/HomeTiTleItem.h"
#include "hub/entries/HomeTiTleNode.h"
#include "hub/entries/NewMainItem.h"
#include "hub/invite/InviteFriendControl.h"
#include "hub/invite/InviteFriendUI.h"
#include "hub/jumps/HomeJumpController.h"
#include "hub/jumps/HomeJumpView.h"
#include "hub/jumps/NewJumpView.h"
#include "hub/match/SoulMatchUI.h"
#include "hub/match/SoulSettleMentUI.h"
#include "hub/match/UISoulMatchCtr.h"
#include "hub/match/UISoulSettleMentCtr.h"
#include "hub/party/CreatePartyItems.h"
#include "hub/party/CreatePartyNewView.h"
#include "hub/party/PartyChooseItem.h"
#include "hub/party/PartyHouseUI.h"
#include "hub/party/PartyNewView.h"
#include "hub/party/UICreatePartyCtr.h"
#include "hub/party/UIPartyHouseCtr.h"
#include "hub/party/UIPartyNewCtr.h"
#include "hub/reward/OnlineRewardController.h"
#include "hub/reward/OnlineRewardView.h"
#include "hub/rooms/CollectSceneShelf.h"
#include "hub/rooms/CollectionSceneController.h"
#include "hub/rooms/CollectionSceneView.h"
#include "hub/rooms/RoomTabForAllItem.h"
#include "hub/rooms/RoomTabItem.h"
#include "hub/rooms/RoomTabListFriendItem.h"
#include "hub/rooms/RoomTabListItem.h"
#include "hub/rooms/RoomTabNode.h"
#include "hub/stage/Home3DController.h"
#include "hub/stage/Home3DView.h"
#include "hub/team/PlayMateController.h"
#include "hub/team/PlayMateFriendController.h"
#include "hub/team/PlayMateIconController.h"
#include "hub/team/PlayMatePicker.h"
#include "hub/team/PlayMatePopController.h"
#include "hub/team/PlayMateSceneController.h"
#include "hub/team/PlayMateType.h"
#include "hub/team/TeamCommads.h"
#include "hub/team/UIPlayMate.h"
#include "hub/team/UIPlayMateFriend.h"
#include "hub/team/UIPlayMateIcon.h"
#include "hub/team/UIPlayMatePop.h"
#include "hub/team/UIPlayMateScene.h"
#include "hub/team/UIPlayMate_Bottom.h"
#include "room/RoomSync.h"

// A new hub class needs two entries: its header among the includes above and its name in the list
// of its feature. Several types have no header of their own name and come in with a sibling's.
void RegisterHubClasses() {
    // The lambda is stored and looks afresh whenever it is called, so HomeController needn't exist
    // yet at registration. It answers null while RoomSync has no room data. HomeController::ToHub
    // shows that this data is present on the way into a room too, so the hub's controller already
    // counts as the place then.
    Whereabouts::Register([]() -> Ref<Whereabouts> {
        return RoomSync::GetInstance()->GetRoomData() ? HomeController::GetInstance() : nullptr;
    });
    // The assignment goes through the pointer: the list object stays the same and only its content
    // is emptied, so whoever shares it sees the change. The pointer must therefore be set by the
    // time this message comes.
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {[] { // what goes on may have changed
                    *MainHomeActivityCenterProxy::sublist = {};
                    EyelessBoxFirstProxy::Forget();
                }});
    // Controllers and views of whole pages. JumpInSceneCtr belongs to the doors; HomeController
    // resets it on the way home.
    engine::RegisterTypes<
        CollectionSceneController, CollectionSceneView, Home3DController, Home3DForm, Home3DView,
        HomeController, HomeView, HomeJumpController, HomeJumpView, JumpInSceneCtr, MainController,
        MainHomeActivityCenterController, MainHomeActivityCenterView, MainProxy, MainView,
        NewJumpView, NewMainController, NewMainView, OnlineRewardController, OnlineRewardView>();
    // Parts that pages are built from. MainScrollRectHorizontal has no header of its own name.
    engine::RegisterTypes<HomeGridNode, HomeTiTleItem, HomeTiTleNode, MainMoreInfo, MainScrollRect,
                          MainScrollRectHorizontal, NewMainItem, SliderObjRotate, WorldCover>();
    // RoomTabListItem and RoomTabListItemss are two types, one letter apart, and both need their
    // entry.
    engine::RegisterTypes<RoomTabForAllItem, RoomTabFriendItem, RoomTabItem, RoomTabListFriendItem,
                          RoomTabListItem, RoomTabListItemss, RoomTabNode, RoomTabPartyItem>();
    engine::RegisterTypes<CollectSceneItem, CollectSceneShelf, MainHomeActivityCenterItem,
                          MainHomeActivityCenterMono, TopBannerItem, TopBannerNode,
                          TopBannerNodeonlyMain, TopBannerToShop, TopBannerToUGC>();

    // PartyHouseUI and UIPartyHouseView are separate types, as are PartyNewView and
    // UIPartyNewView; neither of a pair stands for the other. Only the party house has a model
    // here.
    engine::RegisterTypes<CreateHouseItem, CreatePartyNewView, CreatePartyThemeItem,
                          CreatePartyTopicItem, PartyChooseItem, PartyHouseUI, PartyNewView,
                          PartyTabItem, UICreatePartyCtr, UICreatePartyView, UIPartyHouseCtr,
                          UIPartyHouseModel, UIPartyHouseView, UIPartyNewCtr, UIPartyNewView>();
    engine::RegisterTypes<InviteFriendControl, InviteFriendItem, InviteFriendUI,
                          InviteFriendView>();
    // HomeController::TellNews asks for the settlement once a SoulMatch room was left.
    engine::RegisterTypes<SoulMatchUI, SoulSettleMentUI, UISoulMatchCtr, UISoulMatchView,
                          UISoulSettleMentCtr, UISoulSettleMentModel, UISoulSettleMentView>();
    // The team's pages, by feature. The friend and scene pages each have a controller, data model,
    // proxy and view; PlayMate itself has no proxy, and the icon and the pop have just a
    // controller and a view.
    engine::RegisterTypes<PlayMateController, PlayMateDataModel, PlayMateView,
                          PlayMateFriendController, PlayMateFriendDataModel, PlayMateFriendProxy,
                          PlayMateFriendView, PlayMateIconController, PlayMateIconView,
                          PlayMatePopController, PlayMatePopView, PlayMateSceneController,
                          PlayMateSceneDataModel, PlayMateSceneProxy, PlayMateSceneView>();
    // The same features again, now with their UIPlayMate classes, lists and list items.
    engine::RegisterTypes<
        PlayMatePicker, UIPlayMate, UIPlayMate_Bottom, UIPlayMate_Center_FriendItem,
        UIPlayMateFriendList, UIPlayMateFriendListItem, UIPlayMateIcon, UIPlayMatePop,
        UIPlayMatePop_Invite, UIPlayMatePop_Public, UIPlayMateSceneList, UIPlayMateSceneListItem>();
    // The commands are registered by a function of their own, so a new one is added there and not
    // in these lists.
    RegisterTeamCommads();

    // Each of the three box pages has a landscape and a vertical view beside its one controller. A
    // further page of this kind needs both views listed.
    engine::RegisterTypes<
        BlindBoxPrice, BlindBoxPurse, EyelessBoxFirstController, EyelessBoxFirstLandscapeView,
        EyelessBoxFirstMono, EyelessBoxFirstVerticalView, EyelessBoxRewardController,
        EyelessBoxRewardLandscapeView, EyelessBoxRewardMono, EyelessBoxRewardVerticalView,
        EyelessBoxScondMono, EyelessBoxSecondController, EyelessBoxSecondItem,
        EyelessBoxSecondLanscapeView, EyelessBoxSecondVerticalView>();
    // Two steps for a component that scenes save: first the type of its saved data, then the link
    // from its ComponentClass to the code that handles it.
    engine::RegisterTypes<ObjComponentConfig::EyelessBoxSaveData>();
    PAEditorComponentExtension::Make<EyelessBoxBinderComponent>(ComponentClass::EyelessBoxSave);
    engine::RegisterTypes<ObjComponentConfig::JumpSceneSaveData>();
    // Here the link is a function, InitObject, where the box above names a component type.
    // JumpSceneComponent itself is in none of the lists.
    SceneElement::Make(ComponentClass::JumpSceneSave, &JumpSceneComponent::InitObject);
}
