// The tasks of this folder, which trees of content/behaviours call by their names.
#pragma once

void RegisterPeopleTasks();
