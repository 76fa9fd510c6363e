/*
 * Holds what the kinds of tasks share: reading the server's record and the table row, placing
 * triggers in the scene, and asking the server to count what was done. A subclass places triggers
 * in Start and handles them in Trigger through Complete or AfterStory. Complete only asks and
 * queues the trigger in asked_; End then uses it up, while Refused leaves it in the scene. Reset
 * ends the task for good, and isdestory turns away models that come after it.
 */
#include "games/spacewolf/tasks/SKTaskBase.h"

#include "assets/download/Fetch.h"
#include "config/tables/CfgManager.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKCollectTask.h"
#include "games/spacewolf/tasks/SKDeliverTask.h"
#include "games/spacewolf/tasks/SKDialogCtr.h"
#include "games/spacewolf/tasks/SKFindTask.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "games/spacewolf/tasks/SKTeacherTask.h"
#include "games/spacewolf/tasks/TaskTriggerModel.h"
#include "npc/timeline/TimeLineManager.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKTaskBase, Object)

Ref<SKTaskBase> SKTaskBase::Make(const Protos::STask& record) {
    using enum SKTaskType;
    switch (SKTaskType(record.TaskType)) {
    case Find: return Create<SKFindTask>(record);
    case Deliver: return Create<SKDeliverTask>(record);
    case Collect: return Create<SKCollectTask>(record);
    case Find1: return Create<SKFindTask1>(record);
    case Deliver1: return Create<SKDeliverTask1>(record);
    case Collect1: return Create<SKCollectTask1>(record);
    case Teacher: return Create<SKTeacherTask>(record);
    }
    // A type that isn't listed makes no task, so the caller has to reckon with none.
    return nullptr;
}

// -- What it is about -------------------------------------------------------------------------------------------------

namespace {

struct Place {
    Vector3 point, angles;
    float range = 0;

    // "x,y,z,x,y,z,range"
    static std::optional<Place> Parse(const std::string& text) {
        std::vector<float> numbers;
        // Parts that are no number, or reach 100000 either way, are left out, and the count below
        // then refuses the whole place: "1,2,x,0,90,0,3" leaves six numbers.
        for (const std::string& part : engine::Split(text, ","))
            if (auto number = engine::ParseNumber(part); number && std::abs(*number) < 1e5)
                numbers.push_back(float(*number));
        if (numbers.size() != 7) {
            Log::Warning("a task leads to a damaged place: " + text);
            return {};
        }
        return Place{
            {numbers[0], numbers[1], numbers[2]}, {numbers[3], numbers[4], numbers[5]}, numbers[6]};
    }
};

} // namespace

SKTaskBase::SKTaskBase(const Protos::STask& record)
    : Finish(record.Finish), taskType(SKTaskType(record.TaskType)), taskid(int(record.TaskId)),
      neednum(int(record.NeedNum)), comnum(int(record.CompleteNum)) {
    if (!record.StartPos.empty())
        if (auto place = Place::Parse(record.StartPos.front())) {
            startpoint = place->point;
            startrotate = place->angles;
            startpointrange = place->range;
        }
    // The four lists grow together, so one index means the same place in each of them. A damaged
    // place is skipped and later ones move up: if the second of three is bad, the third gets index
    // 1.
    for (const std::string& text : record.EndPos) {
        auto place = text.empty() ? std::nullopt : Place::Parse(text);
        if (!place)
            continue;
        endpoint.push_back(place->point);
        endrotate.push_back(place->angles);
        endpointrange.push_back(place->range);
        endtext.push_back(text);
    }
    auto row = CfgManager::Instance().GetTaskSpaceWolf(ToText(taskid));
    // Without a row the task keeps its places and counts, but has no name, story or models.
    if (!row)
        return;
    task_name = row->task_name;
    task_desc = row->task_desc;
    task_dialog_id = row->task_dialog_id;
    task_model = row->task_model;
    task_model_img = row->task_model_image;
    qanda_type = row->task_qanda_type;
    task_extend = row->task_extend;
    startmodel = row->task_begin_model;
    endmodel = row->task_end_model;
}

// -- Its life ---------------------------------------------------------------------------------------------------------

void SKTaskBase::ShowLine() const {
    Watcher::Dispatch(SKmessages::SKtasknameandpro, index,
                      Finish ? std::string("返回操场和小女孩对话")
                             : SKTaskCtr::GetTaskNameComp(task_name, neednum),
                      Format("({0}/{1})", comnum, neednum));
}

void SKTaskBase::Start(int line) {
    index = line;
    isstart = true;
    ShowLine();
}

void SKTaskBase::Pause() {
    isstart = false;
    EndStory();
}

void SKTaskBase::End(bool isfinish) {
    Finish = isfinish;
    ++comnum;
    ShowLine();
    // Answers are taken to come in the order of the requests, so the oldest one asked for is used
    // up. If nothing was asked, it is the current trigger.
    UseUp(asked_.empty() ? curtriggermodel : Answered());
}

void SKTaskBase::Refused() {
    // Only the request is dropped. Its trigger stays, and the next tap on it asks as if for the
    // first time.
    if (!asked_.empty())
        Answered();
}

void SKTaskBase::Reset() {
    // Set before anything else goes: a model still being fetched checks it on arrival and is
    // destroyed instead of becoming a trigger.
    isdestory = true;
    patience_.Close();
    EndStory();
    while (!triggermodel.empty()) {
        // Taken off the list here and not left to UseUp, so the loop gets shorter each time even
        // if the trigger itself is already gone.
        auto trigger = triggermodel.back();
        triggermodel.pop_back();
        UseUp(trigger);
    }
}

// -- Places to go to --------------------------------------------------------------------------------------------------

void SKTaskBase::AddTrigger(const Ref<Node>& node, SKTriggerFlag flag, const std::string& marker,
                            int end) {
    auto trigger = node->Add<TaskTriggerModel>();
    trigger->Init(this, flag, end, marker);
    triggermodel.push_back(trigger);
}

void SKTaskBase::PlaceModel(SKTriggerFlag flag, const std::string& model, const std::string& marker,
                            int end) {
    // An end can't be set up without at least one end place, while a start isn't checked for one.
    if (model.empty() || (flag == SKTriggerFlag::End && endpoint.empty()))
        return Log::Warning(Format("task {0} leads nowhere", taskid));
    auto came = [=, this](Ref<Node> node) {
        if (isdestory)
            return Destroy(node);
        if (!node) { // without a model, an empty node marks the place
            Log::Warning(Format("task {0} has no {1}", taskid, model));
            node = Create<Node>(model);
        }
        node->SetName(node->Name() + std::string(GetType().ShortName()));
        AddTrigger(node, flag, marker, end);
    };
    FetchCopy(model, DownType::SceneDef, {this, came});
}

void SKTaskBase::PlaceTrigger(SKTriggerFlag flag, const std::string& model,
                              const std::string& marker) {
    // An end without places goes to PlaceModel even if no model is named, as the warning is given
    // there.
    if (!model.empty() || (flag == SKTriggerFlag::End && endpoint.empty()))
        return PlaceModel(flag, model, marker);
    // With no model to fetch, an empty node is enough and the trigger is there at once.
    AddTrigger(Create<Node>(std::string(GetType().ShortName())), flag, marker, -1);
}

void SKTaskBase::PlaceEndModels() {
    const auto models = engine::Split(task_model, ";");
    for (int end = 0; end < int(endpoint.size()); ++end) {
        // Places beyond the list of models get the first one: "a;b" with three places gives a, b
        // and a.
        const std::string& model = end < int(models.size()) ? models[std::size_t(end)] : models[0];
        PlaceModel(SKTriggerFlag::End, model, model, end);
    }
}

void SKTaskBase::UseUp(const Ref<TaskTriggerModel>& used) {
    const auto trigger = used; // a copy, as `used` may be the field that is cleared below
    if (curtriggermodel == trigger)
        curtriggermodel = nullptr;
    triggermodel.Remove(trigger);
    if (!trigger)
        return;
    trigger->Reset();
    Destroy(&trigger->ThisNode());
}

Ref<Node> SKTaskBase::Getnearest(Vector3 from) const {
    Ref<Node> nearest;
    // Also the limit of the search: a trigger 10000 or more away isn't found. If none is left that
    // isn't over, the result is empty.
    float best = 10000;
    for (const auto& trigger : triggermodel) {
        if (!trigger || trigger->isover)
            continue;
        const float distance = Vector3::Distance(from, trigger->ThisNode().Position());
        if (distance < best) {
            best = distance;
            nearest = &trigger->ThisNode();
        }
    }
    return nearest;
}

// -- What is done there -----------------------------------------------------------------------------------------------

// Further taps before the answer ask for nothing new. If it doesn't come for a while, the next tap asks again.
void SKTaskBase::Complete(const Ref<TaskTriggerModel>& trigger, const std::string& endPointValue) {
    // A tap at second 0 asks and queues the trigger, one at second 3 is dropped, and one at second
    // 9 asks again without queuing it twice, since one answer takes one entry off. Without a
    // trigger, each call asks anew.
    const bool isAsked = trigger && asked_.Contains(trigger);
    if (isAsked && patience_.IsRunning())
        return;
    if (!isAsked)
        asked_.push_back(trigger);
    SKTaskCtr::Instance()->STaskComlpeteRequest(taskid, endPointValue);
    constexpr float patience = 8;
    // Runs out only if Answered hasn't emptied the queue within those 8 seconds; SKTaskCtr then
    // asks for the tasks.
    patience_.Start(patience, {SKTaskCtr::Instance(), &SKTaskCtr::AskForTasks});
}

Ref<TaskTriggerModel> SKTaskBase::Answered() {
    // The queue mustn't be empty here; End and Refused look before they call.
    auto trigger = asked_.front();
    asked_.erase(asked_.begin());
    if (asked_.empty())
        patience_.Close();
    return trigger;
}

void SKTaskBase::AfterStory(const Ref<TaskTriggerModel>& trigger, const Callback<>& next) {
    auto goOn = [=, this] {
        // The trigger may be gone by the time the line ends, for instance after Reset; then
        // nothing is begun or placed.
        if (!triggermodel.Contains(trigger))
            return;
        UseUp(trigger);
        // Remembered before the next things are placed, so that a later Start skips the story and
        // goes on from there.
        hasBegun = true;
        next();
    };
    if (!TimeLineManager::GetInstance()->HasLine(task_dialog_id)) // "0" stands for no line
        return goOn();
    // A further tap while this line is being told doesn't start it over.
    if (auto story = SKDialogCtr::Instance(); !story->IsTelling(task_dialog_id))
        story->StartLine(task_dialog_id, {this, goOn});
}

void SKTaskBase::EndStory() {
    auto story = SKDialogCtr::Instance();
    // A task without a story has an empty id, which IsTelling would match whenever nothing is
    // told. A line that belongs to something else goes on.
    if (!task_dialog_id.empty() && story->IsTelling(task_dialog_id))
        story->EndLine();
}
