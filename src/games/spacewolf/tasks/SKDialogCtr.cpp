/*
 * Plays one story line at a time through the timeline manager and calls back when it has ended by
 * itself. A pushed stage is such a line: its own end leads to SStageFinish, which reports it,
 * while SStageFinishPush cuts it short. Both go on to EndStart_Pot, which brings the girl and lets
 * the tasks start. The task and seat queries keep no state here and read it from SKTaskCtr and
 * SKUserCtr.
 */
#include "games/spacewolf/tasks/SKDialogCtr.h"

#include "games/spacewolf/SKStatusCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKTaskBase.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "npc/timeline/TimeLineManager.h"
#include "player/PlayerController.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKDialogCtr, CSingletion<SKDialogCtr>)

using M = SKmessages;

SKDialogCtr::SKDialogCtr() { Watcher::On(M::SKRESETDATA, {this, &SKDialogCtr::Reset}); }

// -- Lines --------------------------------------------------------------------------------------------------------------

void SKDialogCtr::StartLine(const std::string& linename, const Callback<>& action) {
    // A line that is still current isn't ended here, only its name and callback are replaced.
    // SStagePush therefore calls EndLine first.
    curdialogname = linename;
    curcallback = action;
    // Each room has a manager of its own.
    auto story = TimeLineManager::GetInstance();
    Callback<std::string> ended(this, &SKDialogCtr::GetInstance_OnLineEnd);
    // Removed before it is added, so one manager doesn't hold it twice however many lines are
    // started.
    story->OnLineEnd.Remove(ended);
    story->OnLineEnd.Add(ended);
    story->StartLine(linename);
}

void SKDialogCtr::EndLine() {
    curcallback = {}; // it is only called when a line ends by itself
    // The name is cleared before the manager is told, so an end reported during that call finds no
    // match in GetInstance_OnLineEnd.
    const std::string name = std::exchange(curdialogname, "");
    Log::Info("结束剧情:" + name);
    if (!name.empty())
        TimeLineManager::GetInstance()->EndLine(name);
}

void SKDialogCtr::GetInstance_OnLineEnd(const std::string& lineName) {
    Log::Info("对话结束:" + lineName);
    if (lineName.empty() || lineName != curdialogname)
        return;
    // Name and callback are both emptied before the call; otherwise what a new StartLine stores in
    // them would be wiped afterwards.
    curdialogname.clear();
    std::exchange(curcallback, {})(); // which may start the next one
}

// -- What all watch -----------------------------------------------------------------------------------------------------

void SKDialogCtr::SStagePush(const Protos::SStageStartPush& push) {
    EndLine();
    StageId = push.StageId;
    TriggerId = push.TriggerId;
    StartLine(TriggerId, {this, &SKDialogCtr::SStageFinish});
    auto status = SKStatusCtr::Instance();
    if (status->GetCurGameStatus() != eSKGameStatus::GameStatusRoundStart)
        status->ClearCurStatus();
}

void SKDialogCtr::SStageFinish() {
    Log::Info("剧情播放结束");
    SKSync::Instance()->OverSStage(StageId);
    Watcher::Dispatch(M::SKothertaskshow, true);
    EndStart_Pot();
}

void SKDialogCtr::SStageFinishPush() {
    EndLine();
    Watcher::Dispatch(M::SKothertaskshow, false);
    EndStart_Pot();
}

void SKDialogCtr::EndStart_Pot() {
    // Lets the tasks start once for each stage. If the user sees stage 3 to its end, SStageFinish
    // gets here and sets it to 0; the push that follows returns at this check.
    if (StageId == 0) // the user has seen the end already
        return;
    TriggerId.clear();
    StageId = 0;
    Log::Info("EndStart_Pot");
    SKTaskCtr::Instance()->CreateNpcGirl();
    SKTaskCtr::Instance()->SetPlayerTaskStart();
}

// The others wait until the server has heard from everybody.
void SKDialogCtr::UnFinishDia(const Protos::SStage& stage) {
    EndLine();
    // Set by hand, as no line was started for it: SStageFinish reports whatever StageId holds.
    StageId = stage.StageId;
    SStageFinish();
}

void SKDialogCtr::Reset(bool) {
    EndLine();
    TriggerId.clear();
    StageId = 0;
}

// -- Tasks --------------------------------------------------------------------------------------------------------------

bool SKDialogCtr::JudgeHaveTask() const {
    Log::Info("JudgeHaveTask");
    auto first = SKTaskCtr::Instance()->FirstTask();
    // Only the first task counts; without one the answer is no.
    return first && !first->iscommit;
}

bool SKDialogCtr::JudgeTaskIsFinish() const {
    Log::Info("JudgeTaskIsFinish");
    auto first = SKTaskCtr::Instance()->FirstTask();
    return first && first->Finish;
}

void SKDialogCtr::AllocationTask() {
    Log::Info("AllocationTask");
    SKTaskCtr::Instance()->AskForTasks();
}

void SKDialogCtr::SubmitTask() {
    Log::Info("SubmitTask");
    SKTaskCtr::Instance()->STaskCommitRequest();
}

// -- Who plays whom -----------------------------------------------------------------------------------------------------

bool SKDialogCtr::GetPlayerModel(int index) {
    Log::Info("剧情 获取玩家:" + ToText(index));
    auto self = SKUserCtr::Instance()->selfUser;
    // Seats count from 1 and plots from 0, so index 2 is whoever sits on seat 3.
    return self && self->Sit == index + 1;
}

Ref<Node> SKDialogCtr::GetPlayerModelByObj(int index) {
    return GetPlayerModel(index) && OwnPlayer() ? Ref<Node>(&OwnPlayer()->ThisNode()) : nullptr;
}
