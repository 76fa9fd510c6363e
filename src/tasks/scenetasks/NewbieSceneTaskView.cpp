/*
 * Fills the panel of goals: a bar with a mark for each stage, the final reward, and a card per
 * stage with its aims and its own reward. ShowAllList runs again whenever the goals change, so
 * Cell and HideFrom reuse the copies of each template, and ShowReward replaces the button handlers
 * of the time before. A tap on a reward button goes to the controller, which answers with
 * NewbieSceneTask_Pop and a new list.
 */
#include "tasks/scenetasks/NewbieSceneTaskView.h"

#include "commerce/offers/PageDescriptionController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "tasks/reward/RewardSteps.h"
#include "tasks/scenetasks/NewbieSceneTaskController.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(NewbieSceneTaskView, brask::uikit::BaseView)

void NewbieSceneTaskView::OnCreate() {
    BaseView::OnCreate();
    // The view doesn't close itself: the controller holds the reference to it and closes it on
    // this message.
    auto close = [] { ::SendMessage(GameCustomEvent::CLOSE_NewbieSceneTask_VIEW); };
    for (const char* button : {"Behind", "Close"})
        Frame()->FindDeep(button)->Get<engine::Button>()->clicked.Add({this, close});
    // The first ones wait for their use; Right, which holds the goals, stays hidden until
    // ShowAllList has some to show.
    for (const char* hidden : {"mbarItem", "StageItem", "Pop", "Right"})
        Frame()->FindDeep(hidden)->SetActive(false);
    BindMsg(GameCustomEvent::NewbieSceneTask_Pop,
            {this, &NewbieSceneTaskView::NewbieSceneTask_PopFun});
}

void NewbieSceneTaskView::NewbieSceneTask_PopFun(const Any& reply) {
    Frame()->FindDeep("Pop")->Get<RewardSteps>()->Show(RewardSteps::Of(reply.As<Json>()), {});
}

// Copies of the template in front, as many as there are.
static Ref<Node> Cell(const Ref<Node>& parent, int index) {
    // Child 0 is the template, so cell i is child i + 1. For index 2, copies are added until there
    // are four children: the template and the cells 0 to 2.
    while (parent->ChildCount() <= index + 1)
        parent->Child(0)->Copy(parent);
    // A reused cell may have been hidden by HideFrom when the list was shorter.
    parent->Child(index + 1)->SetActive(true);
    return parent->Child(index + 1);
}
static void HideFrom(const Ref<Node>& parent, int index) {
    // Cells that are too many are kept for a longer list. Index 2 hides the children from 3 on;
    // index 0 hides all cells and leaves the template as it is.
    for (int i = index + 1; i < parent->ChildCount(); ++i)
        parent->Child(i)->SetActive(false);
}

void NewbieSceneTaskView::ShowAllList(const Shared<NewbieSceneTaskData>& tasks) {
    auto right = Frame()->FindDeep("Right");
    right->SetActive(true);
    controls_.HideControlsIf(true);
    auto bar = right->FindDeep("mbar");
    // With task_num 5 and task_num_finish 2, the marks 0 and 1 get their "ok" and the text reads
    // "2/5". The bar goes by these numbers, the cards below by the length of the list.
    for (int i = 0; i < tasks->task_num; ++i)
        Cell(bar, i)->Find("ok")->SetActive(i < tasks->task_num_finish);
    HideFrom(bar, tasks->task_num);
    right->FindDeep("mBarText")
        ->Get<engine::Label>()
        ->SetText(ToText(tasks->task_num_finish) + "/" + ToText(tasks->task_num));
    ShowReward(right->FindDeep("Final"), tasks->reward, tasks->guide_status, tasks->task_target,
               tasks->reward_desc);
    auto stages = right->FindDeep("mtaskShow");
    for (int i = 0; i < int(tasks->task_list.size()); ++i)
        ShowStage(Cell(stages, i), i, *tasks->task_list[i]);
    HideFrom(stages, int(tasks->task_list.size()));
}

void NewbieSceneTaskView::ShowStage(const Ref<Node>& card, int index,
                                    const NewbieSceneTaskData::NewbieSceneTaskDataList& stage) {
    card->FindDeep("mtitle")->Get<engine::Label>()->SetText(Translated("目标") + " " +
                                                            ToText(index + 1));
    auto aims = card->FindDeep("mtaskList");
    // This template lies within the card and is copied along with it, so it is hidden here for
    // each card and not in OnCreate.
    aims->Child(0)->SetActive(false);
    for (int i = 0; i < int(stage.task_list.size()); ++i) {
        const auto& aim = *stage.task_list[i];
        auto row = Cell(aims, i);
        row->FindDeep("ok")->SetActive(aim.task_status == 1);
        ShowTranslated(row->FindDeep("Text")->Get<engine::Label>(), aim.task_content);
    }
    HideFrom(aims, int(stage.task_list.size()));
    ShowReward(card->Find("Reward"), stage.reward, stage.guide_status, stage.task_target,
               stage.reward_desc);
}

// Diamonds before coins before things; a tap tells more.
void NewbieSceneTaskView::ShowReward(const Ref<Node>& place,
                                     const Shared<NewbieSceneTaskDataReward>& reward, Status status,
                                     int target, const std::string& about) {
    // Only one kind is shown. With 10 diamonds and 500 coins it is the diamonds with the amount
    // 10; a thing appears only if both are zero. No reward at all counts as zero of both.
    const int diamonds = reward ? reward->reward_zs : 0, coins = reward ? reward->reward_jb : 0;
    const bool isThing = !diamonds && !coins && reward && !reward->reward_element.empty();
    place->FindDeep("Diamonds")->SetActive(diamonds != 0);
    place->FindDeep("Coins")->SetActive(!diamonds && coins);
    auto thing = place->FindDeep("Thing")->Get<engine::Picture>();
    thing->ThisNode().SetActive(isThing);
    // Only the first thing gives its icon, and its amount is shown as 1.
    const std::string icon = isThing ? std::string(reward->reward_element[0]->model_icon) : "";
    PictureLoader::Show(thing, icon, DownType::Texture);
    place->FindDeep("Amount")->Get<engine::Label>()->SetText(
        isThing ? "1" : MainAccountData::MoneyNumShow(diamonds ? diamonds : coins));

    auto take = place->FindDeep("mlinquBtn")->Get<engine::Button>();
    take->ThisNode().SetActive(status == Status::Reached);
    place->FindDeep("mokLinqu")->SetActive(status == Status::Claimed);
    // The same button is filled again with each new list. Without clearing, the older handlers
    // would stay and one tap would claim several times, perhaps for another target.
    take->clicked.Clear();
    take->clicked.Add({this, [take, target] {
                           // Busy from the tap until the answer, so that the reward isn't asked
                           // for twice. The controller calls the callback after a refusal too,
                           // which frees the button for another try.
                           take->SetBusy(true);
                           NewbieSceneTaskController::GetInstance()->TaskGuideReceive(
                               target, {take, [take] { take->SetBusy(false); }});
                       }});
    // Follows the same order as above, so the description shows the picture of what the amount
    // stands for.
    const std::string picture = diamonds ? "goods/diamond" : coins ? "goods/coin" : icon;
    auto more = place->FindDeep("micon")->Get<engine::Button>();
    more->clicked.Clear();
    // The handler keeps its own copies of the picture and the text, because the parameters are
    // gone by the time of a tap.
    more->clicked.Add({this, [=] {
                           ::SendMessage(GameCustomEvent::OPEN_PageDescription_VIEW,
                                         PageDescriptionData{.moushRect = &more->ThisNode(),
                                                             .icon = picture,
                                                             .title = Translated("新手场景任务"),
                                                             .des = about});
                       }});
}
