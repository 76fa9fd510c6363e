/*
 * Makes the social classes known to the engine and attaches a few hooks that go with them.
 * Everything happens in one function, which goes through the groups from top to bottom. Most
 * classes need nothing but their name in a RegisterTypes list; image cards, drift bottles and
 * ZLDynamicController have an extra call beside theirs.
 */
#include "social/Classes.h"

#include "components/framework/SceneElement.h"
#include "core/world/Visit.h"
#include "social/AttributionObjectScript.h"
#include "social/SharePlane.h"
#include "social/bottles/DriftBottleCollider.h"
#include "social/bottles/DriftBottleController.h"
#include "social/bottles/DriftBottleThrow.h"
#include "social/bottles/DriftBottleView.h"
#include "social/cards/ImageCard2Controller.h"
#include "social/cards/ImageCard2View.h"
#include "social/cards/ImageCardController.h"
#include "social/centre/MyCenterView.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/centre/UIMyCenterView.h"
#include "social/centre/sections/MyCenterView_ShowList.h"
#include "social/centre/sections/UIExportSceneCtr.h"
#include "social/centre/sections/UIMyCenterSceneAboutCtr.h"
#include "social/centre/works/PersonCenterForm.h"
#include "social/centre/works/PersonalCenterController.h"
#include "social/centre/works/PulledPanel.h"
#include "social/centre/works/showroleview.h"
#include "social/clips/VideoDyController.h"
#include "social/clips/VideoDyInput.h"
#include "social/clips/VideoDyListItem.h"
#include "social/clips/VideoDyPinLunPlane.h"
#include "social/clips/VideoDyView.h"
#include "social/codes/MyQRCodeController.h"
#include "social/codes/QRCodeControl.h"
#include "social/codes/QRCodeScanController.h"
#include "social/codes/QRScanCamera.h"
#include "social/feed/DongTaiDataModel.h"
#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/DongTainewDetailPlane.h"
#include "social/feed/DongTainewDetailhuifuPlane.h"
#include "social/feed/DongTainewDetailitem.h"
#include "social/feed/DongTainewDetailpinglunandhuifuitem.h"
#include "social/feed/DongTainewDetailpinlunPlane.h"
#include "social/feed/DongTainewList.h"
#include "social/feed/DongTainewView.h"
#include "social/feed/Dongtaifollowplane.h"
#include "social/feed/Dongtainewmessageplane.h"
#include "social/feed/InputAndEmojiNode.h"
#include "social/feed/MoreView.h"
#include "social/feed/RequestListItem.h"
#include "social/friends/AddFriendControl.h"
#include "social/friends/FindFriendsController.h"
#include "social/friends/FindFriendsList.h"
#include "social/friends/FollowButton.h"
#include "social/friends/FriendRequstController.h"
#include "social/friends/IntimacyController.h"
#include "social/friends/MakingFriendController.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/friends/PeopleList.h"
#include "social/friends/PersonRow.h"
#include "social/friends/UIFanAndFollowCtr.h"
#include "social/friends/UIFanAndFollowView.h"
#include "social/friends/UINoticeController.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/FriendsHomePageView.h"
#include "social/homepage/RoleAvatar.h"
#include "social/homepage/UIFriendsHomePageView.h"
#include "social/homepage/compact/FanAndFollowView.h"
#include "social/homepage/compact/UIFriendsHomePage.h"
#include "social/homepage/frame/PersonHead.h"
#include "social/homepage/frame/ProfileTags.h"
#include "social/homepage/sections/AboutSections.h"
#include "social/homepage/sections/PeopleSection.h"
#include "social/homepage/sections/PostsSection.h"
#include "social/homepage/sections/RoomsSection.h"
#include "social/homepage/sections/WorksSection.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/inbox/MyMessNewsFeedView.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/inbox/MyMessageOperateController.h"
#include "social/inbox/MyMessageProxy.h"
#include "social/inbox/MyMessageView.h"
#include "social/inbox/UIMyMItem.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/ChatProxy.h"
#include "social/messages/MyMessHaoYouController.h"
#include "social/messages/MyMessMoShengRenChat.h"
#include "social/messages/UIChatInput.h"
#include "social/messages/UIChatItem.h"
#include "social/messages/UIChatShortcuts.h"
#include "social/messages/UIChatShow.h"
#include "social/messages/UIMyMessHaoYou.h"
#include "social/notices/MyMessNotices.h"
#include "social/notices/NoticeList.h"
#include "social/plaza/AddPersonLayout.h"
#include "social/plaza/CameraPersonUI.h"
#include "social/plaza/ModellingCard.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "social/plaza/SelfActionSet.h"
#include "social/plaza/ZLDynamicController.h"
#include "social/plaza/ZLDynamicView.h"
#include "social/posts/DongTaiController.h"
#include "social/posts/DongTaiItem.h"
#include "social/posts/DongTaiProxy.h"
#include "social/posts/DongTaiView.h"
#include "social/posts/PinLunSp.h"
#include "social/posts/UIPinLunCtr.h"
#include "social/rankings/CommonRankListController.h"
#include "social/rankings/RankItem.h"
#include "social/rankings/RankListScrollView.h"
#include "social/rankings/RankingList.h"
#include "social/rankings/VideoSet.h"
#include "social/settings/OptionController.h"
#include "social/settings/OptionLanguageView.h"
#include "social/settings/OptionPicQView.h"
#include "social/settings/OptionUserPicView.h"
#include "social/settings/OptionUserView.h"
#include "social/settings/OptionVIew.h"
#include "social/settings/PhotoFrame.h"
#include "social/settings/SetImageCard.h"
#include "social/settings/SystemProxy.h"
#include "social/settings/SystemSetingController.h"
#include "social/voicecard/VoiceCardPlayer.h"
#include "social/voicecard/VoiceCardSheet.h"

// A new class needs its header among the includes and its name in one of the lists. A misspelled
// or undeclared name stops the build, but a class left out compiles without a word. Each type is
// named just once, though families are sometimes spread over several groups, so search the whole
// function before adding one.
void RegisterSocialClasses() {
    // MakingFriendProxy stands apart from its controller, view and data model, which come further
    // down with FindFriendsController.
    engine::RegisterTypes<ImageCard2Controller, ImageCard2DataModel, ImageCard2Proxy,
                          ImageCard2View, ImageCardController, MakingFriendProxy, FollowButton,
                          RoleAvatar>();
    // The lambda captures nothing and looks the controller up when it runs, so none has to exist
    // yet at registration, and no pointer can go stale in between.
    Visit::Ends(Visit::Doing, [] {
        // Instance can give null, and then there is no card to close.
        if (auto cards = ImageCard2Controller::Instance())
            cards->CloseView();
    });
    // ChatController and MyMessNewsFeedController are parted from their families: the chat's data
    // model and proxy come two groups down, the news feed's much later. Whoever renames or removes
    // one of these families has to change both places.
    engine::RegisterTypes<DongTaiInewListtem, DongTainewList, RequestListItem, ChatController,
                          MyMessNewsFeedController, UIChatShortcuts, CameraPersonUI>();
    // Case counts in these names: DongTainewDetailhuifuList and DongtainewDetailhuifuitem begin
    // differently and must be written as they are declared. Several, DongtainewDetailpinlunitem
    // among them, have no header of that name in the includes and come in by way of another, so an
    // include whose own class isn't listed may still be needed.
    engine::RegisterTypes<
        DongTaiDataModel, DongTainewView, DongTainewDetailPlane, DongTainewDetailitem,
        DongTainewDetailpinlunPlane, DongTainewDetailpinglunandhuifuitem,
        DongtainewDetailpinlunitem, DongtainewDetailhuifuitem, DongtainewDetailhuifuilisttem,
        DongTainewDetailhuifuPlane, DongTainewDetailhuifuList, DongTainewmessageList,
        Dongtainewmessageitem, Dongtainewmessageplane, Dongtaifollowplane, Dongtaifollowuseritem>();
    // MyMessMoShengRenChatController is a class of its own, not the MyMessMoShengRenController
    // that is registered further down with its data model, proxy and view.
    engine::RegisterTypes<ChatDataModel, ChatProxy, MyMessHaoYouController, MyMessHaoYouDataModel,
                          MyMessHaoYouProxy, MyMessHaoYouView, UIMyMessHaoYou, UIChatInput,
                          UIChatItem, UIChatShow, MyMessMoShengRenChatController>();
    // Names with and without the prefix are separate classes: OptionLanguageView and
    // UIOptionLanguageView are both needed, and taking one out as a double would leave it
    // unregistered. UiOptionPicQView has a small i, unlike its neighbours.
    engine::RegisterTypes<OptionLanguageView, OptionPicQView, OptionUserView, OptionVIew,
                          SystemProxy, UIOptionCtr, UIOptionLanguageCtr, UIOptionLanguageView,
                          UIOptionNewView, UIOptionPicCtr, UIOptionUserCtr, UIOptionUserView,
                          UiOptionPicQView>();
    // The same holds here: OptionUserPicView, OptionNewUserPicView and UIOptionUserPicView are
    // three types.
    engine::RegisterTypes<OptionNewUserPicCtr, OptionNewUserPicView, OptionUserPicView, PhotoFrame,
                          UIOptionUserPicCtr, UIOptionUserPicView>();
    // Registering AttributionObjectScript doesn't start the invitation service; its Init does
    // that. The fields and methods it describes are listed in its own source, so a new answer
    // method needs no change here.
    engine::RegisterTypes<VoiceCardPlayer, VoiceCardSheet, AttributionObjectScript, SharePlane>();
    // Two near namesakes come later: MyCenterView_ShowList with the rooms and scenes, and
    // UIFriendsHomePage with the rankings. Neither is covered by MyCenterView or
    // UIFriendsHomePageView here.
    engine::RegisterTypes<FriendsHomePageController, FriendsHomePageDataModel, FriendsHomePageProxy,
                          FriendsHomePageView, UIFriendsHomePageView, PersonHead, ProfileTags,
                          UIMyCenterCtr, UIMyCenterView, MyCenterView>();
    // UIFanAndFollowView is not the FanAndFollowView of the compact homepage, which is registered
    // further down.
    engine::RegisterTypes<PersonRow, PeopleList, UIFanAndFollowCtr, UIFanAndFollowView,
                          AddFriendControl, AddFriendView>();
    // Three families of four, each with a controller, a data model, a proxy and a view, which
    // makes twelve types. The template takes single types and knows nothing of a shared prefix, so
    // a further family needs all its names written out.
    engine::RegisterTypes<MyMessFenSiController, MyMessFenSiDataModel, MyMessFenSiProxy,
                          MyMessFenSiView, MyMessLaiFangController, MyMessLaiFangDataModel,
                          MyMessLaiFangProxy, MyMessLaiFangView, MyMessHuDongController,
                          MyMessHuDongDataModel, MyMessHuDongProxy, MyMessHuDongView>();
    // The same pattern for two families, eight types in all.
    engine::RegisterTypes<MyMessMoShengRenController, MyMessMoShengRenDataModel,
                          MyMessMoShengRenProxy, MyMessMoShengRenView, MyMessGongNengController,
                          MyMessGongNengDataModel, MyMessGongNengProxy, MyMessGongNengView>();
    // A number at the end marks a separate type: PinLunSp, PinLunSp2 and PinLunSp3 are registered
    // side by side, as are UIPinLunCtr and UIPinLunCtr2 with a view for each.
    engine::RegisterTypes<DongTaiController, DongTaiProxy, DongTaiView, DongTaiUi, DongTaiItem,
                          PinLunItem, PinLunSp, PinLunSp2, PinLunSp3, UIPinLunCtr, UIPinLunCtr2,
                          UIPinLunView, UIPinLunView2>();
    // NoticeList doesn't bring the row classes along; each row type has to be named itself.
    engine::RegisterTypes<NoticeList, NoticePersonRow, NoticeDeedRow, NoticeStrangerRow,
                          NoticeNewsRow>();
    // The underscores belong to the names. UIHomePageItem_CreatorShop_Item is a type at this
    // level, not one nested in UIHomePageItem_CreatorShop.
    engine::RegisterTypes<UIFriendsHomePage_ShowList, UIHomePageItem_About,
                          UIHomePageItem_CreatorShop, UIHomePageItem_CreatorShop_Item,
                          UIHomePageItem_Recommend, PeopleSection, PostsSection, RoomsSection,
                          RoomCell, WorkCell, WorksSection>();
    // DongTaiNewController stands here among the rooms and scenes, away from the other classes of
    // the feed.
    engine::RegisterTypes<MyCenterView_ShowList, OwnRoomsSection, MyCenterSceneItem,
                          DongTaiNewController, MyCenterSceneEnter, UIMyCenterSceneAboutView,
                          UIMyCenterSceneAboutCtr, ExportSceneView, UIExportSceneView,
                          UIExportSceneCtr>();
    // The last type is written in small letters throughout, as its header is.
    engine::RegisterTypes<PersonalCenterController, PersonalCenterView, PersonCenterForm,
                          PulledPanel, showroleview>();
    // QRDataDecoder and the views have no headers under their own names, so they depend on the
    // headers of the controllers and the camera.
    engine::RegisterTypes<MyQRCodeController, MyQRCodeView, QRCodeControl, QRCodeScanController,
                          QRCodeScanView, QRCodeView, QRDataDecoder, QRScanCamera>();
    // MyMessageOperatePexoy is spelled as it is declared; a renaming has to change the declaration
    // and this list together.
    engine::RegisterTypes<MyMessageController, MyMessageDataModel, MyMessageProxy, MyMessageView,
                          UIMyMessageView, UIMyMessageList, UIMyMItem, MyMessageOperateController,
                          MyMessageOperateView, UIMyMessageOperate, MyMessageOperateDataModel,
                          MyMessageOperatePexoy>();
    // The rest of the news feed, whose controller is registered near the top.
    engine::RegisterTypes<MyMessNewsFeedDataModel, MyMessNewsFeedProxy, MyMessNewsFeedView,
                          UIMyMessNewsFeed, UIMyMessNewsFeedItem>();
    // MakingFriend comes without its proxy, because the first group already has it. Adding it here
    // would register it twice.
    engine::RegisterTypes<FindFriendsController, FindFriendsView, FindFriendsList, FindFriendsItem,
                          FriendRequstController, FriendRequstView, FriendRequstProxy,
                          FriendRequstDataModel, MakingFriendController, MakingFriendView,
                          MakingFriendDataModel>();
    // DriftBottleCollider and DriftBottleThrow are missing on purpose from this list: they are
    // attached by calls of their own below.
    engine::RegisterTypes<DriftBottleController, DriftBottleDataModel, DriftBottleProxy,
                          DriftBottleView, UIDriftBottle, UIDriftBottle_read,
                          UIDriftBottle_write>();
    // A mixed group: besides the rankings it takes the system settings, SetImageCard and the
    // compact homepage's two classes.
    engine::RegisterTypes<CommonRankListController, CommonRankListDataModel, CommonRankListProxy,
                          CommonRankListView, RankListScrollView, RankItem, VideoSet, RankingList,
                          SystemSetingController, SystemSetingView, SetImageCard, UIFriendsHomePage,
                          FanAndFollowView>();
    // VideoDyPinLunItem has no header of its own name among the includes either.
    engine::RegisterTypes<VideoDyController, VideoDyView, VideoDyListItem, VideoDyPinLunPlane,
                          VideoDyPinLunItem, VideoDyInput>();
    // Hands over the address of OnPlaced instead of calling it, so its signature has to fit what
    // WhenPlaced takes.
    SceneElement::WhenPlaced(&DriftBottleCollider::OnPlaced);
    // Called on the class, so no DriftBottleThrow has to exist at this point.
    DriftBottleThrow::Share();
    engine::RegisterTypes<ZLDynamicController, ZLDynamicDataModel, ZLDynamicProxy, ZLDynamicView,
                          AddPersonLayout, SelfActionSet, SelfGirdItem, ModellingCard,
                          CommentScrollView>();
    // Stands after the group above, so the controller, data model, proxy and view are already
    // registered when it runs.
    ZLDynamicController::Register();
    engine::RegisterTypes<InputAndEmojiNode, MoreView, IntimacyController, IntimacyModel,
                          UINoticeController, UINoticeView>();
}
