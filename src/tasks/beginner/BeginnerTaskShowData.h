// BeginnerTaskShowData: which panel of the beginner page to open; sent with OPEN_BeginnerTask_VIEW.
//
//   SendMessage(GameCustomEvent::OPEN_BeginnerTask_VIEW,
//               Create<BeginnerTaskShowData>(BeginnerTaskType::TaskGuide));
#pragma once

#include "engine/base/Any.h"

// ReachTarget shows what a task has brought, TaskReceive any goods.
ENUM(BeginnerTaskType, TaskGuide, TaskList, TaskReceive, TaskGuideEnd, ReachTarget)

class BeginnerTaskShowData final : public Record {
    DESCRIBED(BeginnerTaskShowData)
    explicit BeginnerTaskShowData(BeginnerTaskType type = BeginnerTaskType::TaskList, Any data = {})
        : type(type), data(std::move(data)) {}

    BeginnerTaskType type;
    Any data; // a Json reply, or a list of GoodsSaveData
};
