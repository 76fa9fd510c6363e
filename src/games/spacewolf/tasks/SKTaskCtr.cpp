/*
 * Keeps the user's tasks in step with the server and turns what the player does into requests. A
 * new list, whether pushed, asked for or read after a reconnect, replaces the old one through
 * DropTasks() and AddTask(). Places report to TriggerTask(), which picks the one in use;
 * SureTask() lets its task act, and the server's verdict returns to STaskCompleteResponse().
 * GoOnTask() and BaoGao() switch isRound_, which decides whether a pushed list gets the arrow or
 * rests. Dealings with the girl have two timers: unanswered_ for an answer that doesn't come,
 * again_ for a refusal.
 */
#include "games/spacewolf/tasks/SKTaskCtr.h"

#include "assets/bundles/ResourcesMgr.h"
#include "config/tables/CfgManager.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKCameraCtr.h"
#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKDialogCtr.h"
#include "games/spacewolf/tasks/SKGirlModel.h"
#include "games/spacewolf/tasks/SKTaskBase.h"
#include "games/spacewolf/tasks/TaskJianTouModel.h"
#include "games/spacewolf/tasks/TaskTriggerModel.h"
#include "games/werewolf/LRSCfg.h"
#include "net/http/ErrorCallback.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKTaskCtr, CSingletion<SKTaskCtr>)

using M = SKmessages;

SKTaskCtr::SKTaskCtr() { Watcher::On(M::SKRESETDATA, {this, &SKTaskCtr::Reset}); }

int SKTaskCtr::FinisNum() { return Instance()->curtaskFinishNum; }
int SKTaskCtr::TaskAmout() { return LRSCfg::SKTaskFinishNum; }
Ref<SKTaskBase> SKTaskCtr::FirstTask() const { return sKTasks.empty() ? nullptr : sKTasks.front(); }

void SKTaskCtr::TellCount() const {
    Watcher::Dispatch(M::SKtaskallpro, curtaskFinishNum, TaskAmout());
}

static bool Plays() { // the user has a part, and wasn't put to sleep
    auto self = SKUserCtr::Instance()->selfUser;
    return self && !self->IsDead();
}

// -- The list ---------------------------------------------------------------------------------------------------------

void SKTaskCtr::AddTask(const Protos::STask& record) {
    auto task = SKTaskBase::Make(record);
    if (!task)
        return Log::Warning(Format("task {0} is of no known kind", record.TaskId));
    sKTasks.push_back(task);
    // erase() looks the id up and takes it out in one step, so a remembered beginning counts for
    // one new task only.
    task->hasBegun = begun_.erase(task->taskid) > 0;
    task->Start(int(sKTasks.size()));
}

void SKTaskCtr::DropTasks() {
    onlyReads_ = false;
    // The place in use belongs to a task that is about to go, so the use button goes first.
    Use(nullptr);
    // The member is emptied before the loop: whatever Reset() sets off finds no half-removed tasks
    // in the list.
    for (const auto& task : std::exchange(sKTasks, {}))
        if (task) {
            // Only a task that was begun and still has something to do is remembered; one that is
            // finished, or has its full count, is not.
            if (task->hasBegun && task->IsToDo())
                begun_.insert(task->taskid);
            task->Reset();
            Destroy(task);
        }
}

void SKTaskCtr::SKSTaskFlushPush(const Tasks& tasks) {
    unanswered_.Close();
    auto self = SKUserCtr::Instance()->selfUser;
    if (self && self->IsDead()) // they come too late for who has been put to sleep
        return;
    // Has to look before DropTasks() empties the list. Afterwards it would always be true, and
    // would also end a retry about handing in the first task.
    if (!FirstTask())
        again_.End(); // the new tasks that were asked for
    TellCount();
    DropTasks();
    Watcher::Dispatch(M::SKhidetaskcontent);
    for (const Protos::STask& record : tasks) {
        AddTask(record);
        PalluSDK::PalluPlatformSDK::GetInstance()->TKStask(ToText(record.TaskId), true);
    }
    isRound_ ? CreateJianTou() : Rest();
}

void SKTaskCtr::SKTaskReconnect(int taskFinishNum) {
    curtaskFinishNum = taskFinishNum;
    TellCount();
    auto self = SKUserCtr::Instance()->selfUser;
    if (!self)
        return;
    // Who is out gets no task objects, only text. As sKTasks gives ShowTaskPlane() no reason to
    // act then, onlyReads_ lets it through once there was at least one record.
    if (self->IsDead()) {
        int line = 0;
        for (const auto& record : self->Task)
            ReconnectDeadTaskInfo(++line, *record);
        onlyReads_ = line > 0;
        return ShowTaskPlane(false);
    }
    DropTasks();
    Watcher::Dispatch(M::SKhidetaskcontent);
    for (const auto& record : self->Task)
        AddTask(*record);
    Rest(); // until a round is on; then they go on at once
}

void SKTaskCtr::ReconnectDeadTaskInfo(int line, const Protos::STask& record) const {
    auto row = CfgManager::Instance().GetTaskSpaceWolf(ToText(record.TaskId));
    if (!row)
        return Log::Info("配置不存在");
    // With 1 of 3 done the progress reads "(1/3)", the form that SetTaskNameAndPro() takes apart
    // again.
    Watcher::Dispatch(M::SKtasknameandpro, line,
                      GetTaskNameComp(row->task_name, int(record.NeedNum)),
                      Format("({0}/{1})", record.CompleteNum, record.NeedNum));
}

std::string SKTaskCtr::GetTaskNameComp(const std::string& name, int num) {
    return engine::Replace(name, "N", ToText(num));
}

// -- What the user does -----------------------------------------------------------------------------------------------

void SKTaskCtr::Use(const Ref<TaskTriggerModel>& trigger) {
    taskTriggerModel = trigger;
    Watcher::Dispatch(M::SKshowusebtn, bool(trigger));
}

// Places may overlap: leaving one doesn't mean leaving the one in use.
void SKTaskCtr::TriggerTask(const Ref<TaskTriggerModel>& trigger) {
    if (trigger->isin)
        return Use(trigger);
    if (taskTriggerModel && taskTriggerModel != trigger)
        return;
    // The place in use was left, or there was none. The first place where the user still stands
    // takes over, in the order of the tasks: with A and B overlapping, leaving A hands the button
    // to B without entering B again.
    for (const auto& task : sKTasks)
        for (const auto& other : task->triggermodel)
            if (other && other->isin)
                return Use(other);
    Use(nullptr);
}

void SKTaskCtr::SureTask() {
    const auto trigger = taskTriggerModel; // a copy, as using it may clear the field
    if (trigger && trigger->sKTaskBase)
        trigger->sKTaskBase->Trigger(trigger);
    Watcher::Dispatch(M::SKShiyongBtnClick);
}

void SKTaskCtr::STaskComlpeteRequest(int taskid, const std::string& endPointValue) {
    SKSync::Instance()->STaskCompleteRequest(taskid, endPointValue);
}

void SKTaskCtr::STaskCompleteResponse(const Protos::STaskCompleteResponse& response) {
    // An answer without a Result counts as granted, just like code 0.
    const bool isGranted = !response.Result || response.Result->Code == 0;
    if (!isGranted)
        ErrorCallback::Error(*response.Result);
    const auto tasks = sKTasks; // a copy, as the end of one may bring new ones
    for (const auto& task : tasks)
        if (task && task->TaskComparison(int(response.TaskId)))
            isGranted ? task->End(response.Finish) : task->Refused();
    if (!isRound_) // a meeting has begun before the answer came
        Rest();
}

void SKTaskCtr::STaskCompletePush(const std::string& userid, int, int count) {
    if (auto user = SKUserCtr::Instance()->GetData(userid))
        Watcher::Dispatch(M::SKtaskforuserinfo, user);
    // The server sends the total, not a step, so a push that got lost is made up for by the next
    // one.
    curtaskFinishNum = count;
    TellCount();
}

// -- The girl ---------------------------------------------------------------------------------------------------------

void SKTaskCtr::CreateNpcGirl() {
    if (skgirlmodel)
        return;
    auto girl = SKElementMag::GetInstance()->npcroles;
    if (!girl)
        return Log::Info("小女孩不存在>>>>");
    girl->SetActive(true);
    girl->SetPosition(SKElementMag::npcposition);
    girl->SetAngles(SKElementMag::npcrotate);
    // A new one, as after a lost link the old one is only gone at the frame's end.
    skgirlmodel = girl->Add<SKGirlModel>();
}

Ref<Node> SKTaskCtr::GetNpcGirl() const {
    return skgirlmodel ? Ref<Node>(&skgirlmodel->ThisNode()) : nullptr;
}

void SKTaskCtr::SetPlayerTaskStart() {
    // The user has come to her, so a reminder that is still waiting isn't needed any more.
    again_.End();
    AskGirl();
}

void SKTaskCtr::AskGirl() {
    if (!OwnPlayer())
        return;
    auto first = FirstTask();
    // A task already handed in counts as none, so she gives out new ones. One that is finished but
    // not handed in is taken back, and with one still to do she says nothing.
    if (!first || first->iscommit)
        SKDialogCtr::Instance()->AllocationTask();
    else if (first->Finish)
        SKDialogCtr::Instance()->SubmitTask();
}

void SKTaskCtr::AskForTasks() {
    // AwaitGirl() starts the wait again with each request, so this repeats every 8 seconds until
    // an answer, a push, death or a reset closes unanswered_.
    SKSync::Instance()->STaskFlushRequest();
    AwaitGirl();
}

// If the girl's answer is lost, nobody knows what she has taken: asks for the tasks as the server has them.
void SKTaskCtr::AwaitGirl() {
    constexpr float Patience = 8; // seconds
    unanswered_.Start(Patience, {this, &SKTaskCtr::AskForTasks});
}

void SKTaskCtr::STaskCommitRequest() {
    auto first = FirstTask();
    if (!first)
        return;
    AwaitGirl();
    SKSync::Instance()->STaskCommitRequest(first->taskid);
    // Marked before the answer comes, so that AskGirl() doesn't have the same task handed in
    // twice. A refusal takes the mark back.
    first->Commit();
}

void SKTaskCtr::STaskCommitResponse(const Protos::Result& result) {
    unanswered_.Close();
    auto first = FirstTask();
    if (result.Code != 0) {
        if (first)
            first->iscommit = false; // so that it can be handed in again
        return Refused(result);
    }
    again_.End();
    if (!first)
        return;
    // With Finish set, IsToDo() is false, so DropTasks() doesn't keep this id among the begun
    // ones.
    first->Finished();
    DropTasks();
    Watcher::Dispatch(M::SKhidetaskcontent);
    AskForTasks();
}

void SKTaskCtr::STaskFlushResponse(const Protos::STaskFlushResponse& response) {
    unanswered_.Close();
    if (!response.Result || response.Result->Code == 0)
        return SKSTaskFlushPush(response.Task);
    Log::Warning("随机配发任务失败:" + response.Result->Msg);
    // Tries again only for a living user without tasks; whoever still has some can go on with
    // those.
    if (Plays() && !FirstTask())
        Refused(*response.Result);
}

void SKTaskCtr::Refused(const Protos::Result& result) {
    // Reports the error only when Later() returns 1, so that a refusal which repeats doesn't bring
    // up the same message each time.
    if (again_.Later({this, &SKTaskCtr::RemindGirl}) == 1)
        ErrorCallback::Error(result);
}

// The girl only notices people when they come: this asks her for who stands there already. New tasks come without going
// to her.
void SKTaskCtr::RemindGirl() {
    constexpr float near = 2;
    if (!isRound_) // GoOnTask() calls it then
        return void(isDue_ = true);
    auto girl = GetNpcGirl();
    auto avatar = OwnPlayer();
    const bool isWithHer =
        girl && avatar && Vector3::Distance(girl->Position(), avatar->ThisNode().Position()) < near;
    // Someone with tasks has to stand closer than 2 to her; someone without any is served wherever
    // they are. At a distance of 3, a finished task waits, but an empty list is still filled.
    if (Plays() && (isWithHer || !FirstTask()))
        AskGirl();
}

// -- Rounds and meetings ----------------------------------------------------------------------------------------------

void SKTaskCtr::GoOnTask() {
    // Set before the check, so that it follows the rounds for a dead user too.
    isRound_ = true;
    if (!Plays())
        return;
    for (const auto& task : sKTasks)
        task->ReStart();
    CreateJianTou();
    // Clears the flag as it reads it: a reminder put off by a meeting is made up for once.
    if (std::exchange(isDue_, false))
        RemindGirl();
}

void SKTaskCtr::BaoGao() {
    isRound_ = false;
    if (!Plays())
        return;
    Use(nullptr);
    for (const auto& task : sKTasks)
        task->Pause();
    DropJianTou();
}

void SKTaskCtr::Rest() {
    // A meeting leaves the panel as it is, so Rest() has to hide it as well.
    BaoGao();
    ShowTaskPlane(false);
}

void SKTaskCtr::Dead() {
    unanswered_.Close();
    DropTasks();
    Watcher::Dispatch(M::SKhidetaskcontent);
    DropJianTou();
    // Whoever was sent away by a vote can't walk before the next round.
    if (!SKEventCtr::Instance()->IsMeeting())
        Watcher::Dispatch(M::SKshowmovehandle, true);
    SKCameraCtr::Instance()->ToPlayer();
}

void SKTaskCtr::ShowTaskPlane(bool show) {
    // With no lines to show, neither showing nor hiding does anything. After Dead() both
    // conditions are false, so a later call can't bring the empty panel back.
    if (!sKTasks.empty() || onlyReads_)
        Watcher::Dispatch(M::SKshowtaskplane, show);
}

void SKTaskCtr::Reset(const SKReset& reset) {
    again_.End();
    unanswered_.Close();
    isDue_ = false;
    curtaskFinishNum = 0;
    isRound_ = false;
    // Only the behaviour: the girl herself belongs to the scene.
    Destroy(std::exchange(skgirlmodel, nullptr));
    DropTasks();
    // Must follow DropTasks(), which adds to begun_. After a lost link the ids stay, so that the
    // tasks of SKTaskReconnect() still know they were begun.
    if (reset.why != SKReset::LostLink)
        begun_.clear();
    DropJianTou();
}

// -- The arrow --------------------------------------------------------------------------------------------------------

void SKTaskCtr::CreateJianTou() {
    if (!jiantoumodel) {
        auto arrow = brask::assetmanager::ResourcesMgr::LoadAndInst("scene/jiantou");
        if (!arrow)
            return;
        jiantoumodel = arrow->GetOrAdd<TaskJianTouModel>();
    }
    // Runs for an arrow that is already there too, since the first task may have changed under it.
    jiantoumodel->Init();
    ShowJianTou(!SKBaderCtr::Instance()->IsInside());
}

void SKTaskCtr::DropJianTou() {
    // The whole node goes, not just the behaviour, so the next CreateJianTou() loads a new arrow.
    if (auto arrow = std::exchange(jiantoumodel, nullptr))
        Destroy(&arrow->ThisNode());
}

void SKTaskCtr::ShowJianTou(bool show) {
    if (!jiantoumodel)
        return;
    jiantoumodel->Stop(!show);
    jiantoumodel->SetActive(show);
}
