#include "tasks/TaskFunModel.h"

DESCRIBE(TaskFunModel, brask::uikit::BaseModel)

void TaskFunModel::UpdateTaskRate(const std::string&, const std::string&) { NotYetBuilt(); }
