// TaskMsg: something to do, how often it is done, and what it brings.
#pragma once

#include "proto/records/RewardData.h"

#include <algorithm>

class TaskMsg final : public Record {
    DESCRIBED(TaskMsg)
    ENUM_INSIDE(Status, Open, Done, Taken) // Done: what it brings can be taken

    Text task_id;
    Text task_type;    // what it counts, see TaskFunID
    Text task_type_id; // the same for all steps of a long one
    int task_need_num = 0, task_finish_num = 0;
    Status task_status = Status::Open;
    List<Text> type_prop; // what a report has to be about; unset: anything
    Text task_type_icon, task_name, task_content;
    Text task_jump, task_jump_id; // the way there, see TaskWays
    Shared<RewardData> task_reward;

    void CountOne();
};

// By what the server says. What was taken stays so.
template <class T>
void SetTaskCount(T& task, int count) {
    task.task_finish_num = std::min(count, task.task_need_num);
    if (task.task_status != TaskMsg::Status::Taken)
        task.task_status =
            count >= task.task_need_num ? TaskMsg::Status::Done : TaskMsg::Status::Open;
}

// What can be taken first, then what is open, then what was taken; `statusOf` tells of each row. Of what is done, the
// latest may come first.
enum class DoneRows { InOrder, LatestFirst };
template <class R, class F>
List<R> ReadyFirst(const List<R>& rows, F statusOf, DoneRows done = DoneRows::InOrder) {
    auto sorted = List<R>::Empty();
    for (auto status : {TaskMsg::Status::Done, TaskMsg::Status::Open, TaskMsg::Status::Taken}) {
        const auto begin = std::ptrdiff_t(sorted.size());
        for (const R& row : rows)
            if (statusOf(row) == status)
                sorted.push_back(row);
        if (status != TaskMsg::Status::Open && done == DoneRows::LatestFirst)
            std::reverse(sorted.begin() + begin, sorted.end());
    }
    return sorted;
}
