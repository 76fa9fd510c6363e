// TaskModelData: how many rewards of tasks wait to be taken.
#pragma once

class TaskModelData {
public:
    static inline PerWorld<int> UITaskItem_RiChang;  // of the day
    static inline PerWorld<int> UITaskItem_ChengJiu; // steps of achievements
};
