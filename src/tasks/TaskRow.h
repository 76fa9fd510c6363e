// TaskRow: something to do in a list: its picture, what it brings and how far it is, and a button for it: "Go", "Take
// it", or a tick at the end. The template is Tasks/Row.
#pragma once

#include "tasks/TaskMsg.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class TaskRow final : public Behaviour {
    DESCRIBED(TaskRow)

    struct Look {
        std::string icon, name, content; // the texts not translated yet
        int coins = 0, diamonds = 0, done = 0, need = 0;
        TaskMsg::Status status = TaskMsg::Status::Open;
    };
    void Show(const Look& look, const Callback<>& onGo,
              const Callback<>& onTake); // no `onGo`: no way
    static Look LookOf(const TaskMsg& task);

    // A row of a list that begins with the sample: what is there already stays, since a finger may be on it.
    static Ref<TaskRow> At(const Ref<Node>& list, std::size_t index);

    Ref<engine::Button> go, take; // the second has the main colour in the first row that has it

protected:
    void Created() override;

private:
    bool IsFirstReady() const;

    Ref<engine::Button> takeFirst;
    Ref<engine::Picture> icon;
    Ref<engine::Label> title, more, coins, diamonds, progress;
    Ref<Node> tick;
    Callback<> onGo_, onTake_;
    bool isFirst_ = false; // who has the main colour
};
