#include "tasks/Classes.h"

#include "tasks/TaskFunModel.h"

void RegisterTasksClasses() { engine::RegisterTypes<TaskFunModel>(); }
