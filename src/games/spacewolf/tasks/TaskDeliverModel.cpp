/*
 * Describes a behaviour without data or code of its own.
 */
#include "games/spacewolf/tasks/TaskDeliverModel.h"

DESCRIBE(TaskDeliverModel, Behaviour)
