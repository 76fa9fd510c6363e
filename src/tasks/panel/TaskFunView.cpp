/*
 * Shows one list of tasks at a time, the gift for finishing it, and rows that lead to other pages.
 * TaskInit picks the list once the model's base data is known, ShowList loads it, and Refresh
 * sorts and draws it. Changes of the Ready count come in through OnReady. The node others doubles
 * as the loading flag: ShowWaiting switches it off and ShowRest on, and Refresh and OnReady do
 * nothing while it is off.
 */
#include "tasks/panel/TaskFunView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "tasks/TaskRow.h"
#include "tasks/beginner/UIBeginnerTask.h"
#include "tasks/guide/StartLearnGuider.h"
#include "tasks/panel/TaskWays.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>

DESCRIBE(TaskFunView, brask::uikit::BaseView)

using Status = TaskMsg::Status;

void TaskFunView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath =
        *LandScapeChange::isLandscape ? "Task/ComplexTaskHorizView" : "Task/ComplexTaskView";
    ViewCfgData().mRootNodeLayer = UILayer::Popup;
}

void TaskFunView::OnCreate() {
    BaseView::OnCreate();
    model = GetModel(EnumGameModel::TaskFunModel).As<TaskFunModel>();
    gift = Frame()->FindDeep("node_rewardplane");
    items = Frame()->FindDeep("node_items");
    others = Frame()->FindDeep("node_more");
    failed = Frame()->FindDeep("node_failed");
    waiting = Frame()->FindDeep("node_waiting");
    // Child 0 of items is the pattern row, hidden here and spared when Refresh destroys the old
    // rows.
    for (const auto& hidden : {gift, items, others, failed, items->Child(0)})
        hidden->SetActive(false);
    auto onTap = [this](const char* button, const Callback<>& action) {
        Frame()->FindDeep(button)->GetBelow<engine::Button>(Inactive::Include)->clicked.Add(action);
    };
    onTap("btn_back", {this, [] { ::SendMessage(GameCustomEvent::ON_HIDE_TASK, true); }});
    onTap("img_gift", {this, &TaskFunView::TakeGift});
    onTap("node_failed", {this, &TaskFunView::TaskInit});
    // A toggle also reports being switched off. Without the test on its state, the tab being left
    // would load its list as well.
    for (auto [name, type] : {std::pair("btn_daliy", Type::Daily), {"btn_grow", Type::Grow}})
        Frame()->FindDeep(name)->Get<engine::Toggle>()->changed.Add({this, [this, type](bool on) {
                                                                         if (on)
                                                                             ShowList(type);
                                                                     }});
    ShowOtherPages();
    // Has to come before TaskInit, which loads the first list.
    model->ForgetLists(); // what other people do counts, too
    TaskInit();
    model->BindData(TaskFunModel::Ready, {this, &TaskFunView::OnReady});
}

void TaskFunView::ShowOtherPages() {
    auto lessons = Frame()->FindDeep("lessons"), home = Frame()->FindDeep("home");
    lessons->SetActive(StartLearnGuider::IsAnyLeft());
    lessons->Get<TaskRow>()->Show({.icon = "goods/fishing_rod.png",
                                   .name = "新手小课堂",
                                   .content = "有人带路，学会还有奖励"},
                                  {this,
                                   [] {
                                       ::SendMessage(GameCustomEvent::StartLearnGuiderViewOpen);
                                       // Looked for only after the message that opens the view; if
                                       // none is found, OnOpen is skipped.
                                       if (auto list = Node::FindBehaviour<StartLearnGuider>())
                                           list->OnOpen();
                                   }},
                                  {});
    home->Get<TaskRow>()->Show(
        {.icon = "goods/sofa.png", .name = "家园任务", .content = "布置你的家，拿到星星"},
        {this,
         [] {
             ::SendMessage(GameCustomEvent::OPEN_UserHomeTask_VIEW,
                           int(BeginnerTaskType::TaskList));
         }},
        {});
}

// -- The lists -------------------------------------------------------------------------------------------------------

void TaskFunView::ShowWaiting() {
    failed->SetActive(false);
    others->SetActive(false);
    waiting->SetActive(!items->IsSwitchedOn()); // the last list shows until the next one comes
}

// Comes after the list, which would push it down under a finger.
void TaskFunView::ShowRest(bool came) {
    waiting->SetActive(false);
    failed->SetActive(!came);
    others->SetActive(true);
}

void TaskFunView::TaskInit() {
    ShowWaiting();
    auto begin = [this](bool came) {
        if (!came)
            return ShowRest(came);
        bool isNew = !model->IsFinishNewBeTask();
        Frame()->FindDeep("node_newtask")->SetActive(isNew);
        Frame()->FindDeep("node_top")->SetActive(!isNew);
        // The newcomers' list comes first until it is finished. After that a page still set to
        // NewBe moves on to Daily, and any other type stays: a retry after a failure on Grow loads
        // Grow again.
        ShowList(isNew ? Type::NewBe : type_ == Type::NewBe ? Type::Daily : type_);
    };
    if (model->IsKnown())
        begin(true);
    else
        model->InitTaskBase({this, begin});
}

void TaskFunView::ShowList(Type type) {
    type_ = type;
    ShowWaiting();
    // An answer for a tab that was left is dropped. If Daily is loading and Grow is tapped, type_
    // is Grow when Daily's answer comes, so nothing is drawn until Grow's own answer.
    model->InitTasks(type, {this, [this, type](bool came) {
                                if (type != type_)
                                    return;
                                // Has to come before Refresh, which returns at once while others
                                // is switched off.
                                ShowRest(came);
                                Refresh();
                            }});
}

bool TaskFunView::IsLoading() const { return !others->IsSwitchedOn(); }

void TaskFunView::Refresh() {
    // A reward's answer can come while another tab loads. It stops here, and the answer to that
    // load calls Refresh itself.
    if (IsLoading())
        return;
    rows_.clear();
    // Only the ids are kept, in sorted order. ShowRows asks the model for each task again, so it
    // draws current numbers while the order stays fixed until the next Refresh.
    for (const auto& task :
         ReadyFirst(model->GetTasks(type_), [](const auto& task) { return task->task_status; }))
        rows_.push_back(task->task_id);
    // Rebuilding the rows also ends the busy state that a tap on take has set; nothing else here
    // resets it.
    while (items->ChildCount() > 1)
        DestroyNow(items->Child(1));
    ShowRows();
}

void TaskFunView::ShowRows() {
    for (std::size_t i = 0; i < rows_.size(); ++i)
        SetTaskItem(TaskRow::At(items, i), model->GetTask(rows_[i]));
    items->SetActive(!rows_.empty());
    // Drawn again with the rows, since the gift's progress depends on the same tasks.
    InitRewardPlane();
}

// What other people do may count at any time. The rows keep their places, so that no finger meets another one.
void TaskFunView::OnReady(const Any&) {
    if (IsLoading())
        return;
    auto idOf = [](const auto& task) { return std::string(task->task_id); };
    // Compares ids without regard to order. Tasks a, b, c against rows c, a, b are the same set,
    // so the rows are only redrawn in place. A task that was added or has gone leads to Refresh,
    // which sorts anew.
    const bool hasSameTasks = std::ranges::is_permutation(model->GetTasks(type_), rows_, {}, idOf);
    hasSameTasks ? ShowRows() : Refresh();
}

void TaskFunView::SetTaskItem(const Ref<TaskRow>& row, const Shared<TaskMsg>& task) {
    Callback<> go;
    if (!task->task_jump_id.empty())
        go = {this, [way = std::string(task->task_jump_id)] { TaskWays::Go(way); }};
    // The type is copied because the old rows stay in view while the next tab loads. A tap on a
    // Daily row must still claim from Daily, though type_ is already Grow.
    auto take = [this, row, id = std::string(task->task_id), type = type_] {
        row->take->SetBusy(true);
        // Refresh runs after a refusal, too, or the button would stay busy.
        model->TakeTaskReward(id, type, {this, [this](bool) { Refresh(); }});
    };
    row->Show(TaskRow::LookOf(*task), go, {this, take});
}

// -- The gift for all of them ----------------------------------------------------------------------------------------

TaskFunModel::RewardType TaskFunView::Gift() const {
    using enum TaskFunModel::RewardType;
    // A list without a gift of its own gets None.
    return type_ == Type::NewBe ? NewBeReward : type_ == Type::Daily ? DailyReward : None;
}

void TaskFunView::InitRewardPlane() {
    auto reward = model->GetFinalReward(Gift());
    auto tasks = model->GetTasks(type_);
    // An empty list hides the gift, too: with no task open, left would be 0 and the gift would
    // look ready. Past the return below, reward is known to be there.
    gift->SetActive(reward && !tasks.empty());
    if (!gift->IsSwitchedOn())
        return;
    auto showMoney = [this](const char* name, int amount) {
        auto money = gift->FindDeep(name);
        money->SetActive(amount != 0);
        money->GetBelow<engine::Label>(Inactive::Include)
            ->SetText(MainAccountData::MoneyNumShow(amount));
    };
    showMoney("node_reward_jb", reward->reward_jb);
    showMoney("node_reward_zs", reward->reward_zs);
    // Of several things only the first is pictured.
    const auto things = reward->GetRewardThingDatas();
    auto thing = gift->FindDeep("node_reward_thing");
    thing->SetActive(!things.empty());
    if (!things.empty())
        PictureLoader::Show(thing->GetBelow<engine::Picture>(Inactive::Include), things[0]->icon,
                            DownType::Texture);

    // Only open tasks count as left. With Open, Done and Taken left is 1; once the first is done,
    // the gift is ready although two rewards may still wait in the rows. The older page differs:
    // there each reward has to be taken first.
    auto left = std::ranges::count(tasks, Status::Open, &TaskMsg::task_status);
    gift->FindDeep("node_slide")
        ->Get<engine::Progress>()
        ->SetValue(model->GetFinalRewardRate(Gift()));
    bool isTaken = model->IsFinalTaken(Gift()), isReady = left == 0 && !isTaken;
    gift->FindDeep("img_get")->SetActive(isTaken);
    auto text = gift->FindDeep("txt_left")->Get<engine::Label>();
    if (left > 0)
        text->SetText(Format(Translated("还差{0}个任务"), ToText(left)));
    else
        ShowTranslated(text, isTaken ? "已领取" : "点击礼物领取");
    auto box = gift->FindDeep("img_gift");
    box->Get<engine::Button>()->SetInteractable(isReady);
    // This runs at each redraw, so the endless tween from the last one is ended first. Otherwise
    // they would pile up, and a gift already taken would go on shaking. The angle is reset because
    // the tween may stop in mid-swing.
    engine::KillTweens(box);
    box->SetLocalAngles({});
    if (isReady) // a ready gift shakes
        engine::StartTween(box, 1.6f,
                           [box](float t) {
                               // While t is below 0.4 the sine runs through 4 pi, which makes two
                               // full swings of up to 6 to either side. At t = 0.05 it is sin(pi /
                               // 2), so the angle is 6. From 0.4 on the box rests until the next
                               // loop.
                               box->SetLocalAngles(
                                   {0, 0, t < 0.4f ? 6 * std::sin(t / 0.4f * 4 * engine::Pi) : 0});
                           })
            .SetEase(engine::Ease::Linear)
            .SetLoops(-1);
}

void TaskFunView::TakeGift() {
    auto box = gift->FindDeep("img_gift")->Get<engine::Button>();
    box->SetBusy(true);
    // The busy state is ended by hand, whatever the result, because the gift's node isn't rebuilt
    // by Refresh as the rows are.
    model->TakeFinalReward(Gift(), {this, [=, this](bool) {
                                        box->SetBusy(false);
                                        Refresh();
                                    }});
}
