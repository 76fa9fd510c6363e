// TaskFunModel: the user's tasks and how far each of them is.
#pragma once

#include "tasks/TaskFunID.h"
#include "ui/mvc/BaseModel.h"

class TaskFunModel final : public brask::uikit::BaseModel {
    DESCRIBED(TaskFunModel)

    // The user did something that tasks may count; `property` is the room of TaskFunID::PlayScene.
    void UpdateTaskRate(const std::string& kind, const std::string& property = "");
};
