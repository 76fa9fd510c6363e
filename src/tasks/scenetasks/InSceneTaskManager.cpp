/*
 * Keeps the open tasks of the room the user is in and tells the view of them by message. Joining a
 * room asks the server for the list, InitTasks drops what is done, and Tell sends the rest; a
 * completed task is swapped for the one that follows it. Late answers are sorted out by room_,
 * which moves on when the room changes or is left, and by done_, which does so when a task is
 * completed. The guide runs beside this: ToggleGuide builds it and PerFrame moves its start along
 * with the user.
 */
#include "tasks/scenetasks/InSceneTaskManager.h"

#include "player/Player.h"
#include "player/PlayerController.h"
#include "proto/records/RewardData.h"
#include "proto/room.pb.h"
#include "tasks/scenetasks/CreatGuiderLinerender.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(InSceneTaskManager, Singleton<InSceneTaskManager>)

InSceneTaskManager::InSceneTaskManager() = default;
InSceneTaskManager::~InSceneTaskManager() = default;

// -- Tasks -----------------------------------------------------------------------------------------------------------

void InSceneTaskManager::RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool) {
    const std::string before = std::exchange(sceneId_, roomInfo->SceneId);
    if (before != sceneId_) { // otherwise only the link was lost
        // Answers to tasks submitted in the former room must not touch the new list. After a mere
        // reconnect the old list stays valid until the next one comes.
        room_.Next();
        hasList_ = false;
    }
    AskForTasks();
}

void InSceneTaskManager::AskForTasks() {
    // A task completed between question and answer may still be open in this reply. It is then
    // dropped and the list asked for again.
    auto take = [this, isNewest = done_.StillWanted()](const Json& reply) {
        isNewest() ? InitTasks(reply) : AskForTasks();
    };
    list_.Ask(PROTOCOLS::tasksceneList, {{"scene_id", sceneId_}}, Callback<Json>(this, take));
}

void InSceneTaskManager::InitTasks(const Json& reply) {
    hasList_ = true;
    const bool hadTasks = !taskDatas.empty(); // before the link broke
    taskDatas = SharedCall::Rows<InSceneTaskData>(reply["task_list"]);
    std::erase_if(taskDatas,
                  [](const auto& task) { return task->task_status == InSceneTaskData::Done; });
    // An empty list is told only if tasks were on show before, so that the view closes.
    if (hadTasks || !taskDatas.empty())
        Tell();
}

void InSceneTaskManager::Tell() const {
    if (taskDatas.empty())
        SendMessage(GameCustomEvent::CLOSE_INSCENETASK_VIEW);
    else
        SendMessage(GameCustomEvent::OPEN_INSCENETASK_VIEW, taskDatas);
}

int InSceneTaskManager::FindTask(const std::string& taskId) const {
    auto found = std::ranges::find(taskDatas, taskId,
                                   [](const auto& task) { return std::string(task->task_id); });
    return found == taskDatas.end() ? -1 : int(found - taskDatas.begin());
}

void InSceneTaskManager::SubmitTask(const std::string& taskId,
                                    const Callback<Shared<RewardData>>& success,
                                    const Callback<Json>& failed) {
    // Outside of rooms nothing is sent, and the caller gets an empty refusal at once.
    if (sceneId_.empty())
        return failed({});
    // The room is noted at the time of asking. If the user has left it since, the list stays
    // untouched, but success is still called.
    auto done = [=, this, isHere = room_.StillWanted()](const Json& reply) {
        Log::Info("InSceneTask taskComplete data:" + reply.Write());
        if (isHere()) {
            // This must come before AskForTasks, or the list asked for there would count as
            // outdated and be fetched twice.
            done_.Next();
            ReplaceTask(taskId, engine::FromJson<InSceneTaskData>(reply["task"]));
            DestoryGuide();
            if (!reply.Has("reward")) // the answer with the next task was lost
                AskForTasks();
        }
        success(engine::FromJson<RewardData>(reply["reward"]));
    };
    auto refused = [=, this, isHere = room_.StillWanted()](const Json& refusal) {
        if (isHere())
            AskForTasks();
        failed(refusal);
    };
    SharedCall::Ask(PROTOCOLS::tasksceneComplete, {{"scene_id", sceneId_}, {"task_id", taskId}},
                    {this, done}, {this, refused});
}

void InSceneTaskManager::ReplaceTask(const std::string& taskId,
                                     const Shared<InSceneTaskData>& next) {
    // The successor takes the same place in the list. Without one, or with one that has no id, the
    // task is removed.
    if (int index = FindTask(taskId); index >= 0) {
        if (next && !next->task_id.empty())
            taskDatas[std::size_t(index)] = next;
        else
            taskDatas.erase(taskDatas.begin() + index);
    }
    Tell();
}

void InSceneTaskManager::ClearTasks() {
    Log::Info("InSceneTask ClearTasks");
    room_.Next();
    list_.End();
    // With no id left, joining the same room again counts as entering a new one.
    sceneId_.clear();
    taskDatas.clear();
    hasList_ = false;
    SendMessage(GameCustomEvent::CLOSE_INSCENETASK_VIEW);
    DestoryGuide();
}

// -- The way there ---------------------------------------------------------------------------------------------------

void InSceneTaskManager::StartGuide(const std::vector<Vector3>& path, float distance) {
    DestoryGuide();
    guideRender = std::make_unique<CreatGuiderLinerender>(path, distance);
}

void InSceneTaskManager::DestoryGuide() {
    guideRender.reset();
    guided_.clear();
}

void InSceneTaskManager::ToggleGuide(const InSceneTaskData& task) {
    if (!OwnPlayer() || guided_ == task.task_id)
        return DestoryGuide();
    Log::Info("开始引导:" + std::string(task.guide_id));
    // For "0,0,5,1.5;0,0,9" this gives two points and the distance 1.5. Both points are raised to
    // y = 0.01; the user's own position goes in front afterwards and is not raised.
    auto way = InSceneTaskData::ReadWay(task.task_extend);
    for (Vector3& point : way.points)
        point.y += 0.01f;
    way.points.insert(way.points.begin(), OwnPlayer()->ThisNode().Position());
    StartGuide(way.points, way.distance);
    // Set last, because StartGuide clears it through DestoryGuide. Otherwise a second tap would
    // rebuild the guide and not remove it.
    guided_ = task.task_id;
}

void InSceneTaskManager::PerFrame() {
    if (guideRender && OwnPlayer())
        guideRender->SetStartIndexPath(OwnPlayer()->ThisNode().Position() + Vector3::Up * 0.1f);
}
