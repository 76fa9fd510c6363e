/*
 * Runs a class as a task: a start trigger leads the user in, and the students then come from
 * SKStudentCtr, which also knows whose class is on. Start and ReStart put up the trigger while the
 * task is to do, and Trigger turns it into a running class. Judgements arrive through End and
 * Refused and are passed to the controller only while it still counts this task as the teacher.
 */
#include "games/spacewolf/tasks/SKTeacherTask.h"

#include "games/spacewolf/tasks/SKStudentCtr.h"
#include "games/spacewolf/tasks/TaskTriggerModel.h"
#include "player/PlayerController.h"

DESCRIBE(SKTeacherTask, SKTaskBase)

bool SKTeacherTask::IsTeaching() const { return SKStudentCtr::Instance()->IsTaughtBy(*this); }

void SKTeacherTask::CreateStartModel() {
    PlaceTrigger(SKTriggerFlag::Start, startmodel,
                 startmodel.empty() ? std::string("SKTeacherTask") : startmodel);
}

void SKTeacherTask::Start(int line) {
    SKTaskBase::Start(line);
    if (IsToDo())
        CreateStartModel();
}

void SKTeacherTask::ReStart() {
    // A task that is already running is left as it is; a second start would put up a second
    // trigger.
    if (isstart)
        return;
    SKTaskBase::ReStart();
    if (IsToDo() && triggermodel.empty()) // a place that nobody has used is still there
        CreateStartModel();
}

void SKTeacherTask::Pause() {
    SKTaskBase::Pause();
    // The member is emptied before UseUp gets the trigger, so the same entrance isn't handed over
    // twice when Pause and End both come.
    UseUp(std::exchange(entrance_, nullptr));
    if (IsTeaching())
        SKStudentCtr::Instance()->Reset(); // the meeting moves the user
}

// -- The class ----------------------------------------------------------------------------------------------------------

// "x,y,z,direction;..."
static void Gather(const std::string& places) {
    for (const std::string& place : engine::Split(places, ";")) {
        std::vector<float> numbers;
        // "1,2,3,90" gives a student at (1, 2, 3) turned by 90 about the y axis. "1,2,3" gives
        // three numbers, so that place is skipped with a warning while the others are still added.
        for (const std::string& part : engine::Split(place, ","))
            if (auto number = engine::ParseNumber(part))
                numbers.push_back(float(*number));
        if (numbers.size() == 4)
            SKStudentCtr::Instance()->AddStudent({numbers[0], numbers[1], numbers[2]},
                                                 {0, numbers[3], 0});
        else
            Log::Warning("nobody can sit at " + place);
    }
}

void SKTeacherTask::Trigger(const Ref<TaskTriggerModel>& trigger) {
    if (trigger->triggerflag != SKTriggerFlag::Start || IsTeaching())
        return;
    entrance_ = trigger;
    // Reset disables the trigger and hides its outline but leaves its node standing, which is why
    // entrance_ keeps it for UseUp.
    trigger->Reset();
    auto player = PlayerController::GetInstance();
    player->SetRolePosition(startpoint);
    player->SetRoleEuler(startrotate);
    // The order matters: what an earlier class left is reset first, then the places are added, and
    // ComeIn is called when they are known.
    SKStudentCtr::Instance()->Reset();
    Gather(task_extend);
    SKStudentCtr::Instance()->ComeIn(this);
}

// The students may still be loading, so the user can try again.
void SKTeacherTask::NobodyCame() {
    // The old trigger was disabled when the user came in, so it can't be used again and a new one
    // takes its place.
    UseUp(std::exchange(entrance_, nullptr));
    CreateStartModel();
}

void SKTeacherTask::TaskCom() { Complete(nullptr); }

void SKTeacherTask::End(bool isfinish) {
    SKTaskBase::End(isfinish);
    // Done before the test below, since the entrance must go even if a meeting has already ended
    // the class. An unfinished end keeps it, as the class goes on.
    if (isfinish)
        UseUp(std::exchange(entrance_, nullptr));
    if (!IsTeaching()) // a meeting has ended the class
        return;
    if (isfinish)
        SKStudentCtr::Instance()->StudentTaskCom();
    else
        SKStudentCtr::Instance()->NextQuestion();
}

void SKTeacherTask::Refused() {
    SKTaskBase::Refused();
    if (IsTeaching())
        SKStudentCtr::Instance()->NextQuestion(); // another try
}

void SKTeacherTask::Reset() {
    if (IsTeaching())
        SKStudentCtr::Instance()->StudentTaskCom();
    SKTaskBase::Reset();
}
