// ShowReward: the pop-up with what the server has given. A reward is asked for until there is an answer, and when the first one
// got lost, the next only says that it was taken. Then `known` tells what it was, if the page has that.
//
//   auto taken = [task](const Json& reply) { ShowReward(reply, task->task_reward); };
//   SharedCall::Ask(PROTOCOLS::task_taskDailyReceive, {{"task_id", task->task_id}}, {this, taken}, {this, refused});
#pragma once

class RewardData;

void ShowReward(const Json& reply, const Shared<RewardData>& known = {});
