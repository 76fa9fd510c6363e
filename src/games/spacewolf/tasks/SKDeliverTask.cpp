/*
 * Runs a task in two legs: a start trigger leads to picking the thing up, an end trigger to
 * reporting it and putting it down. hasBegun tells which leg is due, so a Start with it set goes
 * straight to the end place. The model for the hand is fetched and may come late; isCarrying_
 * decides whether it is still wanted.
 */
#include "games/spacewolf/tasks/SKDeliverTask.h"

#include "assets/download/Fetch.h"
#include "avatar/body/CustomRoleController.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "games/spacewolf/tasks/TaskTriggerModel.h"
#include "player/PlayerController.h"

DESCRIBE(SKDeliverTask, SKTaskBase)
DESCRIBE(SKDeliverTask1, SKDeliverTask)

void SKDeliverTask::PlaceThing() { PlaceTrigger(SKTriggerFlag::Start, startmodel, ""); }
void SKDeliverTask1::PlaceThing() { PlaceModel(SKTriggerFlag::Start, task_model, task_model); }

void SKDeliverTask::Start(int line) {
    SKTaskBase::Start(line);
    if (IsToDo())
        hasBegun ? PlaceEnd() : PlaceThing();
}

void SKDeliverTask::PlaceEnd() {
    PlaceTrigger(SKTriggerFlag::End, endmodel, EndMarker());
    ShowImage(true);
}

void SKDeliverTask::Trigger(const Ref<TaskTriggerModel>& trigger) {
    curtriggermodel = trigger;
    if (trigger->triggerflag == SKTriggerFlag::Start) {
        UseUp(trigger);
        hasBegun = true;
        PlaceEnd();
        PickUp();
    } else {
        Complete(trigger);
        ShowImage(false);
        PutDown();
    }
}

// Puts the thing down: after a meeting or a lost link the user goes on without seeing it in their hands.
void SKDeliverTask::Pause() {
    SKTaskBase::Pause();
    PutDown();
}

void SKDeliverTask::Reset() {
    PutDown();
    ShowImage(false);
    SKTaskBase::Reset();
}

void SKDeliverTask::ShowImage(bool show) const {
    Watcher::Dispatch(SKmessages::SKshowfindimg, show, index,
                      show ? task_model_img : std::string());
}

// -- In the user's hand -----------------------------------------------------------------------------------------------

static void StandWith(AniDefType what) {
    PlayerController::GetInstance()->SetAnidefType(what);
    PlayerController::GetInstance()->Stand();
}

void SKDeliverTask::PickUp() {
    for (const auto& task : SKTaskCtr::Instance()->sKTasks) // hands hold one thing
        if (auto other = task.As<SKDeliverTask>())
            other->PutDown();
    // Set after the loop, as this task may be in that list too and would be put down again.
    isCarrying_ = true;
    StandWith(AniDefType::SKTask);
    auto came = [this](const Ref<Node>& model) {
        auto avatar = OwnPlayer();
        // A copy that comes after PutDown isn't wanted any more. If the thing was picked up again
        // meanwhile, two copies may come: the first stays in the hand and the second is destroyed.
        if (!model || !isCarrying_ || taskmodel || !avatar)
            return Destroy(model);
        taskmodel = model;
        auto body = avatar->ThisNode().GetBelow<VantaClient::CustomRoleController>();
        auto hand = body ? body->GetBonePos("Hand_R") : nullptr;
        // Without a bone for the hand, the model hangs on the avatar's own node, with no offset or
        // turn.
        taskmodel->SetParent(hand ? hand : Ref<Node>(&avatar->ThisNode()));
        // Upright between both hands, as the carrying moves hold them.
        taskmodel->SetLocalAngles(hand ? Vector3{293.9f, 5.1f, 174.3f} : Vector3());
        taskmodel->SetLocalPosition(hand ? Vector3{0.154f, 0.114f, -0.1f} : Vector3());
    };
    if (!task_model.empty())
        FetchCopy(task_model, DownType::SceneDef, {this, came});
}

void SKDeliverTask::PutDown() {
    // Whoever carries nothing returns here, so Pause and Reset leave the user's pose alone unless
    // this task had changed it.
    if (!std::exchange(isCarrying_, false))
        return;
    StandWith(AniDefType::Def);
    Destroy(std::exchange(taskmodel, nullptr));
}
