// HomeTasks: what people did to their home, for the tasks that count it.
//
//   HomeTasks::Tell(HomeTaskType::PlaceElement, "3,31,313");
#pragma once

#include "core/events/Watcher.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"

// As the server numbers them.
ENUM(HomeTaskType, DecorateWall = 145, DecorateElement = 146, BuyElement = 147, PlaceElement = 150,
     WearPet = 151, DeleteElement = 154, UnLockArea = 155, UseSky = 361)

class HomeTasks {
public:
    // The kind of things that a task has led to, "4,8,5": the catalogue at home opens there. Or where the home can grow.
    static inline PerWorld<std::string> way;
    static constexpr const char* Growth = "growth";

    // `what`: its kind, when there are several; a task may ask for one.
    static void Tell(HomeTaskType type, const std::string& what = "") {
        Watcher::Dispatch(MoxEventType::HomeTask, type, what);
    }
    // What the guide waits for may have happened, to this thing or material.
    static void StepDone(const Any& with = {}) {
        Mox_HL::HEventMain::Send(Mox_HL::EventType::HomeTaskContentComplete, with);
    }
};
