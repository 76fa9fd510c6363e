/*
 * Opens and closes the older tasks' page, passes count updates on, and brings the user to where a
 * task is done. A jump arrives as a message and is kept in mJumpType. TaskSceneJump then hands it
 * to TaskWays or to Jump, which picks the page by type, going through the hub first for most
 * types. The kept jump stays until a page collects it with TaskSceneJumpJupde or another one
 * replaces it.
 */
#include "tasks/older/TaskController.h"

#include "avatar/editor/UICharacterController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "hub/HomeTab.h"
#include "hub/MainController.h"
#include "hub/stage/Home3DMainManager.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/RefreshSceneController.h"
#include "social/friends/PeopleOpening.h"
#include "tasks/TaskModelData.h"
#include "tasks/older/TaskView.h"
#include "tasks/panel/TaskWays.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(TaskController, brask::uikit::BaseController)
DESCRIBE(TaskJumpData, Record, FIELDS(jumpType, task_jump_id))

using brask::uikit::UIManager;

void TaskController::Init() {
    BaseController::Init();
    // GetInstance gives null until this has run.
    instance = this;
    mDataModel = GetModel(EnumGameModel::TaskDataModel).As<TaskDataModel>();
    BindMsg(GameCustomEvent::OPEN_Task_VIEW, {this, &TaskController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_Task_VIEW, {this, &TaskController::OnCloseView});
    // The first of these goes there at once, the second only keeps the jump for later, and the
    // third hands the kept one out.
    BindMsg(GameCustomEvent::Task_Scene_Jump, {this, &TaskController::TaskSceneJump});
    BindMsg(GameCustomEvent::Task_Scene_Jump_Add, {this, &TaskController::Task_Scene_Jump_Add});
    BindMsg(GameCustomEvent::Task_Scene_Jump_Jupde, {this, &TaskController::TaskSceneJumpJupde});
    Watcher::On(MessageTypes::Task_Update_num_reduce,
                {this, &TaskController::OnTask_Update_num_reduce});
    // The page must not stay open over another scene, so both kinds of scene change close it.
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &TaskController::OnCloseView});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &TaskController::OnCloseView});
    Watcher::On(MessageTypes::UpdateTaskComplete, {this, &TaskController::OnUpdateTaskComplete});
}

void TaskController::OnOpenView() { UIManager::Open(mView, EnumUIView::TaskView); }
void TaskController::OnCloseView() { UIManager::Close(mView); }
// The view may exist while hidden, so having one isn't enough.
bool TaskController::ChickIsHave() const { return mView && mView->IsShow(); }

// The arguments are how many to take off, not new totals: with 5 daily tasks and `daily` 2,
// listeners hear 3. The stored numbers change first, so listeners that read them see the same
// values.
void TaskController::OnTask_Update_num_reduce(const int& daily, const int& achievements) {
    *TaskModelData::UITaskItem_RiChang -= daily;
    *TaskModelData::UITaskItem_ChengJiu -= achievements;
    Watcher::Dispatch(MessageTypes::Task_Update_num, int(*TaskModelData::UITaskItem_RiChang),
                      int(*TaskModelData::UITaskItem_ChengJiu));
}

// Both hold counts by key: task ids for the daily ones, task types for the achievements.
void TaskController::OnUpdateTaskComplete(const Json& daily, const Json& achievements) {
    mDataModel->UpdateDaily(daily);
    mDataModel->UpdateAchievement(achievements);
}

// -- Ways to where they are done -------------------------------------------------------------------------------------

void TaskController::TaskSceneJump(const Any& jump) {
    OnCloseView();
    // Keeps the jump as well, so the page it leads to can still collect it.
    Task_Scene_Jump_Add(jump);
    Log::Info("任务场景跳转判断:" + std::string(EnumName(mJumpType->jumpType)) + " " +
              mJumpType->task_jump_id);
    if (mJumpType->task_jump_id.starts_with("enterother|")) // the newer page's way there
        return TaskWays::Go(mJumpType->task_jump_id);
    using enum TaskJumpType;
    // These need no hub: NONE does nothing, and the other two open the payment page from wherever
    // the user is.
    constexpr TaskJumpType anywhere[] = {NONE, ChongZhi_HuoDeJinBi, ChongZhi_ChongZhi};
    if (std::ranges::find(anywhere, mJumpType->jumpType) != std::end(anywhere))
        return Jump(*mJumpType);
    // Holds its own share of the jump, as mJumpType may be replaced or collected before the hub is
    // reached.
    auto go = [this, jump = mJumpType] {
        SendMessage(GameCustomEvent::ON_HIDE_TASK, true); // the newer page may lie below
        Jump(*jump);
    };
    TaskWays::FromHub({this, go});
}

void TaskController::Task_Scene_Jump_Add(const Any& jump) {
    // Only one is kept, so a newer jump pushes out one that nobody collected.
    mJumpType = jump.As<Shared<TaskJumpData>>();
}

void TaskController::TaskSceneJumpJupde(const Any& callback) {
    auto take = callback.TryAs<Callback<Any>>();
    // Emptied as it is handed over, so a second page asking gets nothing. Without a kept jump the
    // callback isn't called at all.
    if (take && mJumpType)
        (*take)(std::exchange(mJumpType, nullptr));
}

// Types that share a destination are grouped, and task_jump_id matters only to the groups that
// pass it on. There it is a room for OpenSceneDetails and a tab's number for OpenFeed and OpenUGC.
void TaskController::Jump(const TaskJumpData& jump) {
    using enum TaskJumpType;
    // Captures nothing, so it sends through the free function.
    auto tab = [](HomeTab tab) { ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW, tab); };
    // There is no default, which lets a compiler warn when a new type has no case here.
    switch (jump.jumpType) {
    case ChongZhi_HuoDeJinBi:
    case ChongZhi_ChongZhi: return SendMessage(GameCustomEvent::PayMoneyView);
    case LangRenSha:
    case TaiKongSha:
    case YuYingPaiDui:
    case ShuiShiWoDi:
    case ZhangAiSai:
    case YinYou:
    case HuoDeDaoju:
    case XunBaoRenWu:
    case LangRenShaHuoSheng:
    case TaiKongShaHuoSheng:
    case ShuiShiWoDiHuoSheng:
    case ZhangAiSaiHuoSheng:
    case GouMaiZaiJu:
    case KanShiPing:
    case XuanGouLiWu: return OpenSceneDetails(jump.task_jump_id);
    case UserHome_BaiFangDaoJu:
    case UserHome_HuiJia:
    case UserHome_ZhuangBanDiMianQiangMain:
    case UserHome_TiaoZhengChangJingJiaJu:
    case UserHome_GouMaiXinJiaJu:
    // All of these just open the user's home; the jump's id plays no part.
    case UserHome_KaiQiXinQuYu: return Home3DMainManager::GetInstance()->OpenUserHome();
    case UGC_ChuangZuoMoXing:
    case UGC_FaBuChangJing:
    case UGC_ZhiZuoXinChangJin: return OpenUGC(jump.task_jump_id);
    case Face_HuoDeFuShi:
    case Face_ZhiZuoXinXingXiang: return UICharacterController::OpenFromHub();
    case DoangTai_FengXiangPaiZhao:
    case DoangTai_HuoDeDianZan:
    case DoangTai_HuoDePingLun:
    case DoangTai_DianZanZuoPing:
    case DoangTai_PinLunZuoPing:
    case DoangTai_FenXiangZhuanFa:
    case DoangTai_DuiWaiFenXiang:
    case DoangTai_GuanZhu:
    case DoangTai_LiuLanDongTai:
    case DoangTai_FaDongTai:
    case DoangTai_DianZanDongTai:
    case DoangTai_BeiZhuanFaZuoPing:
    case DoangTai_DanYiZuoPing: return OpenFeed(jump.task_jump_id);
    case My_FenSi:
    case My_BeiChaKan: return tab(HomeTab::my);
    case Message_SiXing:
    case Message_FaSiXing:
    case Message_DanYiYongHuSiXing: return tab(HomeTab::xiaoxi);
    case PaiDuiYuYing:
    case PaiDuiLiaoTian:
    case Main_PaiDuiBeiGuanZhu: return SendMessage(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
    case SuPeiChengGong:
    case Main_YuYinPiPei: return SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    case MyXingXiangKa_ChuangJianXingXiang: return SendMessage(GameCustomEvent::SystemSetingView);
    case Shop_GouMaiChangJin:
    case Shop_GouMaiNvZhuang: return tab(HomeTab::shangcheng);
    case MyFan_NvFenSi:
    case MyFan_NanFenSi:
        // Picks the tab first, then opens the user's own fans over it. Both types show the same
        // list.
        SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::my);
        return SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                           PeopleOpening{PeopleOpening::Fans, OwnId()});
    case NONE: return;
    }
}

void TaskController::OpenFeed(const std::string& tab) {
    // Checked before anything opens: text that is no number leaves the user where they are. "3"
    // opens the feed at tab 3.
    auto number = engine::ParseInteger(tab);
    if (!number)
        return;
    // The home view has to be on this page before it is told which of the page's tabs to show.
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::dongtai);
    SendMessage(GameCustomEvent::DongTai_Show_Tab, int(*number));
}

void TaskController::OpenUGC(const std::string& tab) {
    auto number = engine::ParseInteger(tab);
    if (!number)
        return;
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::buildcenter);
    // Sent after the build centre is opened, with the number as the tab to show.
    Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(*number));
    SendMessage(GameCustomEvent::Home_Show_Last);
}

// The room may stand behind the newer page's command: "enterscene|<room id>".
void TaskController::OpenSceneDetails(const std::string& RoomId) {
    // In "enterscene|123" the bar is at 10, so the text from 11 on is taken: "123". A plain id has
    // no bar; npos + 1 wraps to 0 and the whole text stays.
    const std::string id = RoomId.substr(RoomId.find('|') + 1);
    Callback<Shared<RoomData>> open = [](const auto& room) {
        MainController::GetInstance()->JumpToScene(room);
    };
    // The jump happens only when the server has answered with the room.
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", id}}, SharedCall::Read("room_data", open));
}
