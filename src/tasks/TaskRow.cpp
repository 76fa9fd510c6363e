/*
 * Fills one row of a task list from a Look, which can be made from a TaskMsg or put together
 * elsewhere, and passes taps on to the callbacks of the latest Show. At finds or makes the row for
 * an index. The row has two buttons for taking, of which `take` is the one in use, and Show swaps
 * them when the row becomes or stops being the first with something to take. That depends on the
 * rows above, so they have to be shown before this one.
 */
#include "tasks/TaskRow.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(TaskRow, Behaviour,
         FIELDS(go, take, takeFirst, icon, title, more, coins, diamonds, progress, tick))

using Status = TaskMsg::Status;

TaskRow::Look TaskRow::LookOf(const TaskMsg& task) {
    Look look{.icon = task.task_type_icon,
              .name = task.task_name,
              .content = task.task_content,
              .done = task.task_finish_num,
              .need = task.task_need_num,
              .status = task.task_status};
    // Without a reward both amounts stay 0, and Show hides them.
    if (task.task_reward) {
        look.coins = task.task_reward->reward_jb;
        look.diamonds = task.task_reward->reward_zs;
    }
    return look;
}

Ref<TaskRow> TaskRow::At(const Ref<Node>& list, std::size_t index) {
    // Child 0 is the sample, so index 0 is child 1. With the sample and two rows there, index 2
    // asks for child 3, which doesn't exist yet, and the sample is copied.
    const int place = int(index) + 1;
    Ref<Node> row = place < list->ChildCount() ? list->Child(place) : list->Child(0)->Copy(list);
    row->SetActive(true);
    return row->Get<TaskRow>();
}

static void ShowMoney(const Ref<engine::Label>& label, int amount) {
    // The label's parent is switched, so what surrounds the number goes with it.
    label->ThisNode().Parent()->SetActive(amount != 0);
    label->SetText(MainAccountData::MoneyNumShow(amount));
}

void TaskRow::Show(const Look& look, const Callback<>& onGo, const Callback<>& onTake) {
    PictureLoader::Show(icon, look.icon, DownType::Texture);
    ShowTranslated(title, look.name);
    ShowTranslated(more, look.content);
    more->ThisNode().SetActive(!look.content.empty());
    ShowMoney(coins, look.coins);
    ShowMoney(diamonds, look.diamonds);
    progress->ThisNode().SetActive(look.status == Status::Open && look.need > 1);
    // A count past the need is cut: 7 of 5 reads 5/5.
    progress->SetText(ToText(std::min(look.done, look.need)) + "/" + ToText(look.need));
    go->ThisNode().SetActive(look.status == Status::Open && bool(onGo));
    // Only a change swaps the buttons. The old one is hidden first, as the lines below reach just
    // the new `take`, and its busy state moves along so that a request under way still shows.
    if (bool isFirst = look.status == Status::Done && IsFirstReady(); isFirst != isFirst_) {
        isFirst_ = isFirst;
        take->ThisNode().SetActive(false);
        takeFirst->SetBusy(take->IsBusy());
        std::swap(take, takeFirst);
    }
    take->ThisNode().SetActive(look.status == Status::Done);
    tick->SetActive(look.status == Status::Taken);
    ThisNode().GetOrAdd<engine::CanvasGroup>()->SetAlpha(look.status == Status::Taken ? 0.55f : 1);
    onGo_ = onGo;
    onTake_ = onTake;
}

// Lists fill their rows from the top.
bool TaskRow::IsFirstReady() const {
    for (const Node* row : ThisNode().Parent()->Children()) {
        if (row == &ThisNode())
            return true;
        // Reads the other row's `take`, which is its button in use whichever of the two that is.
        if (auto other = row->Get<TaskRow>(); other && other->take->ThisNode().IsSwitchedOn())
            return false;
    }
    return true;
}

void TaskRow::Created() {
    go->clicked.Add({this, [this] { onGo_(); }});
    // Both buttons are wired once and read onTake_ when clicked, so neither a swap nor a new Show
    // needs to wire them again.
    for (const auto& button : {take, takeFirst})
        button->clicked.Add({this, [this] { onTake_(); }});
}
