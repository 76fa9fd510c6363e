/*
 * Sorts the messages of the shared bus into three forms with the help of two lists kept by hand:
 * ids in WithData carry data, ids in Free follow no rule, and any other known id is Plain.
 * UEventDispatcher::CheckForm asks for the form when a message is sent that nobody listens to, as
 * there are then no listeners to tell it. A wrong entry therefore changes what is logged, not who
 * hears a message. Both sets are filled while the program starts, so FormOfMessage must not be
 * called from the static initialisers of other files.
 */
#include "ui/mvc/MessageForms.h"

#include "ui/mvc/GameCustomEvent.h"

#include <unordered_set>

using enum GameCustomEvent;

// clang-format off: or each would get a line of its own
static const std::unordered_set<GameCustomEvent> WithData = {
    OPEN_LOAD_VIEW, SHOW_LOAD_VIEW_BG, CommonPK_VIEW, OPEN_HOME_VIEW, OPEN_HOME_VIEW_FIRST,
    CLOSE_HOME_VIEW, CLOSE_SHOP_VIEW, OPEN_DONGTAI_VIEW, OPEN_REFRESHSCENE_VIEW, RankingListView,
    OPEN_CHARACTER_VIEW, OPEN_VIDEO_VIEW, SELECT_CLOTHSTYLE, OPEN_OPTION_VIEW, OPEN_NOTICE,
    PET_ACTION_DOING_START, SWITCH_PET_ACTIONTYPE, SWITCH_PET_INTERACTIVE, OPEN_SHOPSCENEPREVIEW,
    Check_Login_VCode, StartLogin, Send_Vcode, Open_RoleCreateView, Select_RoleCreate_Role,
    Open_RoleCreate, BackBtn_RoleCreate, MINIGAME_OnPageFinished, OPEN_GUIDEVIDEO_VIEW,
    FriendRequstView, ImageCardView, CalculateMoneyEvent, CommonChatSystemView, PayMoneyViewPage,
    PayMoneyViewPage3, RobSongView, WatchMovieVideoCotrollerOpen, FirstChargeHomePage,
    DrawPaintView_Open, WriteCharView_Open, EyelessBoxFirstView_Open, EyelessBoxRewardView_Open,
    EyelessBoxSecondView_Open, ChipCollectView_Open, VIPPopWindowBaseView_Open,
    OnlineRewardView_Open, CameraFovController_Open, PlotSellView_Open, DanmuView_Open,
    OPEN_CDRGameMain, GiftVIPWindowView_Open, FindFriendsView_Open, OPEN_POSTVIDEO_VIEW,
    OPEN_POSTVIDEO_VIEW2, OPEN_UIOPTION_User_VIEW, OPEN_UIOPTION_Pic_VIEW,
    OPEN_UIOPTION_UserPic_VIEW, OPEN_UITips_VIEW, CLOSE_UITips_VIEW, OPEN_UIOPTION_LANGUAGE_VIEW,
    OPEN_UIFANANDFOLLOW_VIEW, OPEN_BAG_TOOL_VIEW, OPEN_UICAROUSEL_CHART_VIEW,
    OPEN_UICAROUSEL_CHART_FOROTHER_VIEW, OPEN_BAG_EXTRA_VIEW, IMAGECARD_VIEW_VOICEHOUSE,
    ImageCard2View, IMAGECard2_VIEW_VOICEHOUSE, OPEN_PTK, OPEN_PTK_MUSIC, OPEN_DDTC,
    OPen_PinLun_View, Open_RunBall, Open_RunBallStart, OPen_PinLun2_View, Open_MusicGameTask,
    OPEN_YUEQI_VIEW, OPEN_GIFT_VIEW, OPEN_GIFT_SEND_VIEW, CLOSE_GIFT_SEND_VIEW, OPEN_COOKING_VIEW,
    CLOSE_MYCENTER_VIEW, OPEN_UIMYCENTERSCENEABOUT_VIEW, OPEN_UIEXPORTSCENE_VIEW, CLOSE_NEW_MAIN,
    ShowMainMoreInfo, ShowMainMoreInfoByGame, OPEN_PREANI_VIEW, CLOSE_MAIN_VIEW,
    CLOSE_REFRESHSCENE_VIEW, Home_Change_Tab, Home_Show_Tab, DongTai_Change_Tab, DongTai_Show_Tab,
    LandScapeChange, ChangeRoomRoleCount, CreateAi, LevelAi, PhotoHideOther, LRSReadyDoSomethsing,
    LRSTriggerChair, LRSmatching, LRSreadybtnshow, OPEN_MyMessHaoYou_VIEW,
    OPEN_FriendsHomePage_VIEW, OPEN_DriftBottle_VIEW, Task_Scene_Jump, Task_Scene_Jump_Add,
    Task_Scene_Jump_Jupde, OPEN_NewbieSceneTask_VIEW, NewbieSceneTask_Pop,
    OPEN_PageDescription_VIEW, OPEN_VechicleOperate_VIEW, OPEN_NewbieGuide_VIEW,
    NewbieGuide_ViewShow, NewbieGuide_InitNewbieGuide, NewbieGuide_InitTriggerGuide,
    NewbieGuide_ClearTriggerGuide, NewbieGuide_UpdateUserGuide,
    NewbieGuide_UpdateUserGuideStageCenter, NewbieGuide_EndUserGuide, OPEN_BeginnerTask_VIEW,
    BeginnerTask_RewardID, OPEN_UserHomeTask_VIEW, UserHomeTask_ID, OPEN_CommodityShowcase_VIEW,
    CLOSE_CommodityShowcase_VIEW, OPEN_NPCGuideSendGift_VIEW, OPEN_GuideHand_VIEW,
    OPEN_VechicleOpen_VIEW, OPEN_CreatorShop_VIEW, OPEN_ChangeName_VIEW, CLOSE_ChangeName_VIEW,
    OPEN_PlayMatePop_VIEW, OPEN_PlayMateIcon_VIEW, OPEN_DECRENDERSET_VIEW, OPEN_PRICACYPOLICY_VIEW,
    OPEN_INTEREST_VIEW, OPEN_INTEREST_VIEW_NOBACK, OPEN_HOMEJUMP_VIEW, OPEN_INSCENETASK_VIEW,
    HIDE_INSCENETASK_VIEW, OPEN_FOLLOWPLAYERS_VIEW_WITHBACK, OPEN_ANIMRECORD_VIEW,
    OPEN_INVITEREWARD_VIEW, OPEN_PARKOURGAME_VIEW, Game_Ready, Game_CancelReady, Game_TalkStart,
    Game_VoteStart, Game_SwitchGameState, Game_ReadyComplete, Game_CancelReadyComplete,
    Game_VotePush, Game_FinishPush, Game_Event, Game_Entry, Game_TalkVoiceUpdate, Open_ShopTwoView,
    Open_AddFriendView, Open_CommentView, Open_ChangeAccountView, Open_TimeActivityView,
    Open_HotEventView, OPEN_SHOPDETAIL_VIEW, OPEN_SHOP_VIEW_FORMCENTER, OPEN_OTHER_CARDVIEW,
    ON_MSGCARDJUMP2CHAT, ON_WISHLIST_OPEN, ON_SENDTOOTHER_OPEN, ON_GIFTSEND_OPEN, ON_SENDGIFT_OPEN,
    ON_WISHLIST_FRESH, ON_HIDE_TASK_ENTER, ON_HIDE_TASK, ON_OPEN_REPORT_OTHER, ON_OPEN_MORE};

// For these ids CheckForm logs nothing while nobody listens, with data or without. Once there are
// listeners, their own form counts, for these ids as for others. An id belongs in one list only;
// in both it would be Free, as that is tested first. Go by the exact name, since relatives can
// differ: OPEN_FOLLOWPLAYERS_VIEW is here, but OPEN_FOLLOWPLAYERS_VIEW_WITHBACK takes data, and
// CameraFovController_Close is here, but CameraFovController_Open takes data.
static const std::unordered_set<GameCustomEvent> Free = {
    DEFAULT, LOADING, COMPLETE, CANCEL, OPEN_HOME_TYPLE_VIEW, OPEN_PROMPT_VIEW, Close_PROMPT_VIEW,
    OPEN_REFRESHSCENE, OPEN_ALBUM_VIEW, SELECT_ALBUM, RoleCreate_RolePreLoad, CLICK_DECORATE,
    OPEN_GARDEN_VIEW, CLOSE_GARDEN_VIEW, OPEN_GUCCREATE_VIEW_ARGS, OPEN_GUCCSHOP_VIEW,
    CLOSE_GUCSHOP_VIEW, CLOSE_SKGAME_VIEW, OPEN_SKGAMEOVER_VIEW, CLOSE_SKGAMEOVER_VIEW,
    OPEN_SWIM_VIEW, CLOSE_SWIM_VIEW, TopUpHints, ImageCardTOChangeRole, SchoolLrunView_Close,
    ReleasePublicRoomView_Close, ReleasePublicRoomSettingView_Open,
    ReleasePublicRoomSettingView_Close, CameraFovController_Close, PlotSellView_Close,
    OPEN_PARTY_VIEW, OPEN_UICAROUSEL_CHART_VIEW1, CLOSE_PARTY_VIEW, OPEN_PARTYHOUSE_VIEW,
    CLOSE_PARTYHOUSE_VIEW, OPEN_HANDLEFORM_VIEW, CLOSE_HANDLEFORM_VIEW, Enter_HANDLEFORM_VIEW,
    Exit_HANDLEFORM_VIEW, OPEN_MAIN_TYPLE_VIEW, STOP_SLIDER_SCENE, Home_Change_Tab_Main_Typle,
    Home_Update_TaskNum, OPEN_MyMessFenSi_VIEW, OPEN_MyMessHuDong_VIEW, OPEN_MyMessLaiFang_VIEW,
    OPEN_MyMessMoShengRenChat_VIEW, OPEN_DriftBottle_VIEW_INDEX, Task_CloseTo_Home,
    NewbieGuide_TriggerActive, NewbieGuide_UpdateUserGuideStage, BeginnerTask_ID,
    OPEN_Football_VIEW, CLOSE_Football_VIEW, OPEN_Hospital_VIEW, CLOSE_Hospital_VIEW,
    CLOSE_DECRENDERSET_VIEW, OPEN_COMMONBUY_VIEW, CLOSE_COMMONBUY_VIEW, OPEN_COMMONGET_VIEW,
    CLOSE_COMMONGET_VIEW, OPEN_FOLLOWPLAYERS_VIEW, CLOSE_ANIMRECORD_VIEW, OPEN_POKER_VIEW,
    CLOSE_POKER_VIEW, OPEN_SETUSERINFO_VIEW, CLOSE_SETUSERINFO_VIEW, CLOSE_INVITEREWARD_VIEW,
    Game_Start, Game_RoundStart, Game_RoundEnd, Game_TalkEnd, Game_VoteEnd, ON_LOAD_MYCENTER,
    ON_BAG_CLOSE, ON_DONGTAI_PUSH, ON_INTIMACYVIEW_OPEN, ON_INTIMACYVIEW_CLOSE,
    OPEN_MakeUpGame_VIEW};
// clang-format on

MessageForm FormOfMessage(int id) {
    // The cast checks nothing: a number that is no value of the enumeration comes through as it is
    // and is only caught by the test of its name.
    auto message = static_cast<GameCustomEvent>(id);
    // Without this test an unknown number would fall through to Plain, and sending it with data
    // while nobody listens would be logged as an error. As Free it passes in silence.
    bool isKnown = !EnumName(message).empty();
    // Three ids traced: OPEN_POKER_VIEW is in Free and ends here; Game_Entry goes on and is found
    // in WithData; OPEN_LOADMASK_VIEW is in neither list and becomes Plain, which fits
    // LandScapeChange sending it without data.
    if (!isKnown || Free.contains(message))
        return MessageForm::Free;
    // Plain is what remains, so a new message that takes data but was left out of WithData is
    // reported as taking none as soon as it is sent with its data and nobody listens.
    return WithData.contains(message) ? MessageForm::WithData : MessageForm::Plain;
}
