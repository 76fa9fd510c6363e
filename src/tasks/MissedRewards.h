// MissedRewards: rewards that were asked for and refused, or whose answer got lost, until a new list says whether the
// user has them.
//
//   missed_.Keep(task->task_id, refusal); // then ask for the list, and with it:
//   if (missed_.Settle(task->task_id, task->task_status == Status::Taken))
//       Purse::Receive({task->task_reward_jb, task->task_reward_zs});
#pragma once

class MissedRewards {
public:
    void Keep(const std::string& id, const Json& refusal);    // null: its answer got lost
    void Forget(const std::string& id) { missed_.erase(id); } // it has come
    // Whether it has come with the answer that got lost, and nobody has shown or counted it yet. Tells the user of a
    // refusal, unless they have the reward already, from another phone.
    bool Settle(const std::string& id, bool isTaken);
    void ListRefused(); // tells of refusals; what may have come waits for the next list

private:
    struct Missed {
        Json unsaid;
        bool wasLost = false;
    };
    std::map<std::string, Missed> missed_;
};
