// TaskWays: the ways to where a task is done: "enterscene|<room id>", "enterother|dongtai", "enterhome".
#pragma once

#include <string>

namespace TaskWays {
void Go(const std::string& task_jump_id); // from a room, back to the hub first
void FromHub(const Callback<>& go);       // the same for other ways
} // namespace TaskWays
