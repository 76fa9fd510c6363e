#include "tasks/Classes.h"

#include "tasks/TaskFunModel.h"
#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"

void RegisterTasksClasses() { engine::RegisterTypes<TaskFunModel, NewbieSceneTaskDataModel>(); }
