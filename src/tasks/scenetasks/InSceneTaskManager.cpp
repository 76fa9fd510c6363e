#include "tasks/scenetasks/InSceneTaskManager.h"

DESCRIBE(InSceneTaskManager, Singleton<InSceneTaskManager>)

void InSceneTaskManager::ClearTasks() { NotYetBuilt(); }
