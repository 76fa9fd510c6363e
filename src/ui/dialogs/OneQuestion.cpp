/*
 * Queues questions by the person asking. Next fills `open_` whenever it is empty, and Ask,
 * Answered and Forget all lead to it.
 */
#include "ui/dialogs/OneQuestion.h"

void OneQuestion::Ask(const std::string& userId, const Show& show) {
    if (open_ && asker_ == userId)
        return;
    waiting_[userId] = show;
    Next();
}

void OneQuestion::Next() {
    while (!open_ && !waiting_.empty()) {
        asker_ = waiting_.begin()->first;
        Show show = waiting_.begin()->second;
        // Erased before `show` runs, from a copy, so a new Ask made inside it isn't lost.
        waiting_.erase(asker_);
        open_ = show();
    }
}

void OneQuestion::Answered() {
    open_ = nullptr;
    Next();
}

void OneQuestion::Forget(const std::string& userId) {
    waiting_.erase(userId);
    if (open_ && asker_ == userId) {
        Destroy(open_);
        Answered();
    }
}

void OneQuestion::Clear() {
    waiting_.clear();
    if (open_)
        Destroy(std::exchange(open_, nullptr));
}
