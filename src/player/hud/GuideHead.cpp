/*
 * Offers this page to the guides when their settings, a scene or a room are ready, and shows the
 * titles sent to it. Offer sends a record with the guide's type, a place and the page's node,
 * while Begin sends just a guide's name. The end takes two steps: OnGuideEnd hides the title and
 * raises mmGuideHeadEndShow, and the last words come when OnLearnGuideClose finds it raised. The
 * button of the room's tasks is apart from this and follows the task model.
 */
#include "player/hud/GuideHead.h"

#include "config/StartSwitches.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Label.h"
#include "hub/HomeController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

#include <algorithm>

DESCRIBE(GuideHead, Behaviour,
         FIELDS(mGuideHead, mGuideHeadEnd, mGuideHeadText, SceneTaskBtn, SceneTaskBtn_tishiImg),
         METHODS(OpenSceneTasks))

using brask::uikit::Emvc;

// -- Whether one is guided -------------------------------------------------------------------------------------

bool GuideHead::IsGuided() {
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->NewGuideIsUse(GuideType::NewbieGuide);
}
// True means that the caller must stop, and the user has been told why. A tap passes when no
// newbie guide is in use, or when NewGuideJumpScene accepts the step. Without a step, whatever is
// asked while guided is refused.
bool GuideHead::Refuses(const std::string& step) {
    if (!IsGuided())
        return false;
    if (!step.empty() && NewbieGuideController::GetInstance()->NewGuideJumpScene(step))
        return false;
    CustomUtils::BobAlter("请完成当前引导");
    return true;
}

// -- Its life ------------------------------------------------------------------------------------------------------

void GuideHead::Created() {
    ShowTitle("");
    // Run once directly, since a scene that loaded before Listen is not heard of here.
    OnSceneLoaded();
    Listen(true);
}
void GuideHead::Destroyed() { Listen(false); }

void GuideHead::Listen(bool on) {
    // One list serves for adding and removing, so a message added here is also taken off in
    // Destroyed.
    Hearing change(this, on);
    change(MessageTypes::InitNewbieGuideConfig, &GuideHead::InitNewbieGuideConfig);
    change(MessageTypes::NewbieGuide_Title, &GuideHead::ShowTitle);
    change(MessageTypes::NewbieGuide_GuideEnd, &GuideHead::OnGuideEnd);
    change(MessageTypes::StartLearnGuiderClose, &GuideHead::OnLearnGuideClose);
    change(RefreshSceneController::Refreshscene_sceneloadok, &GuideHead::OnSceneLoaded);
    change(RefreshSceneSlider_Guide, &GuideHead::InitUserGuideConfig_MoveGuide);
    // The room's guide is known by then.
    change(MessageTypes::RoomJoinOK, &GuideHead::InitUserGuideConfig_MoveGuide);
}

// -- The page, offered to the guides ---------------------------------------------------------------------------------

static void Offer(GuideType type, const std::string& place, const Ref<Node>& page) {
    auto hook = Create<NewbieGuideConfig>();
    hook->mGuideType = type;
    hook->mguide_trigge_pos = place;
    hook->mView = page;
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, hook);
}
static void Begin(const char* guide) {
    SendMessage(GameCustomEvent::NewbieGuide_InitTriggerGuide, std::string(guide));
}

void GuideHead::InitNewbieGuideConfig() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (!room)
        return;
    Offer(GuideType::NewbieGuide, room->scene_id, &ThisNode());
    // Read only after the newbie guide has been offered the page. While that guide is in use, the
    // two other kinds are not offered.
    if (IsGuided())
        return;
    Begin("xinnianlogo");
    auto guides = NewbieGuideController::GetInstance();
    // The second kind begins by a line.
    for (auto type : {GuideType::xinnianlogo, GuideType::TriggeredGuide})
        if (guides && guides->mDataModel && guides->mDataModel->CheckIsGuide(type))
            Offer(type, room->scene_id, &ThisNode());
}

void GuideHead::OnSceneLoaded() {
    Begin("MoveHandGuide");
    InitUserGuideConfig_MoveGuide();
}
void GuideHead::InitUserGuideConfig_MoveGuide() {
    constexpr int Ordinary = 1;
    auto room = RoomSync::GetInstance()->room_Data();
    const std::string& name = ThisNode().Name();
    // The place is the node's name up to the first bracket: "Page(Clone)" gives "Page". Without a
    // bracket find returns npos, and substr keeps the whole name.
    if (!StartSwitches::Now().IsUseNewGuide && room && room->room_type == Ordinary)
        Offer(GuideType::MoveHandGuide, name.substr(0, name.find('(')), &ThisNode());
}

// -- What it says --------------------------------------------------------------------------------------------------

void GuideHead::ShowTitle(const std::string& text) {
    std::string translated = Translated(text);
    mGuideHead->SetActive(!translated.empty());
    mGuideHeadText->SetText(translated);
}

void GuideHead::OnGuideEnd() {
    mGuideHead->SetActive(false);
    mmGuideHeadEndShow = true;
}
void GuideHead::OnLearnGuideClose() {
    // Lowers the flag as it reads it, so a second close, or one with no guide's end before it,
    // shows nothing.
    if (!std::exchange(mmGuideHeadEndShow, false))
        return;
    // An earlier ShowEnd may still be waiting. One begun 10 seconds ago would hide the new words
    // after 5 seconds instead of 15.
    StopAllRoutines();
    StartRoutine(engine::Resting(ShowEnd()));
}
Routine GuideHead::ShowEnd() {
    ended();
    mGuideHeadEnd->SetActive(true);
    co_await Seconds(15);
    mGuideHeadEnd->SetActive(false);
}

// -- The tasks of the room -----------------------------------------------------------------------------------------

void GuideHead::ShowSceneTask(bool show) {
    SceneTaskBtn->SetActive(show);
    SceneTaskBtn_tishiImg->SetActive(show);
}

void GuideHead::UpdateSceneTask() {
    using Status = NewbieSceneTaskData::Status;
    auto model = Emvc::Inst()
                     ->ModelMgr()
                     ->GetModel(EnumGameModel::NewbieSceneTaskDataModel)
                     .As<NewbieSceneTaskDataModel>();
    // Without the model or its data, the button and its hint stay as they were.
    if (!model || !model->mTaskData)
        return;
    const auto& tasks = model->mTaskData->task_list;
    // Done means that the set as a whole and each task in it are Claimed. all_of is true for an
    // empty list, so then the set's own status decides.
    bool isDone = model->mTaskData->guide_status == Status::Claimed &&
                  std::ranges::all_of(tasks, [](const auto& task) {
                      return task->guide_status == Status::Claimed;
                  });
    SceneTaskBtn->SetActive(!isDone);
    // One Reached task is enough: beside two Claimed ones it shows both the button and the hint.
    SceneTaskBtn_tishiImg->SetActive(std::ranges::any_of(
        tasks, [](const auto& task) { return task->guide_status == Status::Reached; }));
}

void GuideHead::OpenSceneTasks() {
    if (auto room = HomeController::GetInstance()->roomData)
        SendMessage(GameCustomEvent::OPEN_NewbieSceneTask_VIEW, int(room->room_type));
}
