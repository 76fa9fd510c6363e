// InSceneTaskManager: what there is to do in the room, and the dots that lead there. Timelines say when something is
// done.
//
//   auto tasks = InSceneTaskManager::GetInstance();
//   if (tasks->FindTask("parcel") >= 0)
//       tasks->SubmitTask("parcel", {this, &Otto::Thank});
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"
#include "net/http/UntilThere.h"
#include "room/RoomService.h"
#include "tasks/scenetasks/InSceneTaskData.h"

class CreatGuiderLinerender;
class RewardData;

class InSceneTaskManager final : public Singleton<InSceneTaskManager>, public RoomService {
    DESCRIBED(InSceneTaskManager)
    InSceneTaskManager();
    ~InSceneTaskManager() override;

    int FindTask(const std::string& taskId) const; // -1: not to be done here
    bool HasList() const { return hasList_; }      // else nobody knows yet what is done
    // One of both is called, also when the link breaks in between. The reward is none when its answer got lost.
    void SubmitTask(const std::string& taskId, const Callback<Shared<RewardData>>& success,
                    const Callback<Json>& failed = {});
    void ClearTasks(); // the room is left

    void StartGuide(const std::vector<Vector3>& path, float distance); // in place of another one
    void DestoryGuide();
    void ToggleGuide(const InSceneTaskData& task); // the way to it, from here

    void RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool isReconnect) override;
    void RoomLevel() override { ClearTasks(); }

protected:
    void PerFrame() override;

private:
    void AskForTasks();
    void InitTasks(const Json& reply);
    void ReplaceTask(const std::string& taskId, const Shared<InSceneTaskData>& next);
    void Tell() const;

    List<Shared<InSceneTaskData>> taskDatas;
    bool hasList_ = false; // of this room
    std::string sceneId_;  // "" outside of rooms
    Latest room_{this};
    Latest done_{this}; // a task: an older list doesn't know of it
    UntilThere list_{this};
    std::unique_ptr<CreatGuiderLinerender> guideRender;
    std::string guided_; // the task that it leads to
};
