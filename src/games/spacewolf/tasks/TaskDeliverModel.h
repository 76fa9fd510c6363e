// TaskDeliverModel: marks where something is brought to, in templates.
#pragma once

class TaskDeliverModel final : public Behaviour {
    DESCRIBED(TaskDeliverModel)
};
