// Deeds: what the user did and tasks may count. Features tell it, at any time:
//
//   Deeds::Tell(TaskFunID::ShareOne);
#pragma once

#include "core/events/Watcher.h"
#include "tasks/TaskFunID.h"

struct Deeds {
    static constexpr Event<std::string, std::string> Done{"DeedDone"};

    // `property` is the room of TaskFunID::PlayScene.
    static void Tell(const std::string& kind, const std::string& property = "") {
        Watcher::Dispatch(Done, kind, property);
    }
};
