/*
 * Shows up to three unfinished home tasks, counts what the user does towards them and claims the
 * reward when one is full. LoadTasks fetches the list and ShowRows draws it. OnHomeTask matches an
 * action to a task, SendComplete reports it, and SendReveiceReward claims the stars and brings up
 * the banner. Actions heard before the list is there wait in early_ and are played back once it
 * comes. changed_ holds the time of the last local change, so that a list asked for before it is
 * dropped and asked for again.
 */
#include "home/page/SceneHomeTaskView.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "util/CustomUtils.h"

#include <algorithm>

DESCRIBE(SceneHomeTaskView, MoxForm, FIELDS(viewpan, showtaskpan, completeitem))
DESCRIBE(SceneHomeTaskView::SceneHomeTaskData, Record,
         FIELDS(task_id, task_type_id, task_name, task_need_num, task_finish_num, task_status,
                task_reward_jb, task_reward_zs, task_type_prop))

enum Status { Open, Done, Taken };

void SceneHomeTaskView::OnAwake() {
    viewpan->SetActive(false);
    // Child 0 is the pattern that ShowRows copies. It stays hidden and must remain the first
    // child, as the rows are counted and removed from index 1 on.
    showtaskpan->Child(0)->SetActive(false);
    completeitem->SetActive(false);
}

void SceneHomeTaskView::Listen(bool on) {
    Hearing(this, on)(MoxEventType::HomeTask, &SceneHomeTaskView::OnHomeTask);
}

void SceneHomeTaskView::OpenForm() {
    MoxForm::OpenForm();
    LoadTasks(true);
    if (!MainAccountData::Instance()->userBase->pets_id.empty()) // it waits for the next room
        HomeTasks::Tell(HomeTaskType::WearPet);
}

void SceneHomeTaskView::CloseForm() {
    MoxForm::CloseForm();
    list_.End();
    // Back to unset, which is more than empty: OnHomeTask then keeps what it hears in early_ until
    // the next list.
    showdatas = {};
    ShowRows();
}

bool SceneHomeTaskView::CurCompleteTask() const {
    // all_of is true for an empty list, so without the first test a list that hasn't come would
    // count as finished.
    return !showdatas.empty() && std::ranges::all_of(showdatas, [](const Task& task) {
        return task->task_status == Taken;
    });
}

// -- The list --------------------------------------------------------------------------------------------------------

void SceneHomeTaskView::LoadTasks(bool takes) {
    // Adds to the wish and doesn't replace it: if LoadTasks(false) follows while a list with
    // `true` is on its way, the rewards are still claimed.
    takes_ |= takes;
    auto take = [this](const List<Task>& tasks) {
        // For example, asked at 10.0 and a task counted at 10.4: the list may lack that count, so
        // it is asked for again. Equal times count as too old as well. changed_ starts at -1,
        // which lets the first list through.
        if (changed_ >= WebManager::AskedAt()) // a task changed since: the answer is older
            return LoadTasks(false);
        // Used up by this list, so that a later plain reload claims nothing.
        const bool takes = std::exchange(takes_, false);
        showdatas = tasks;
        ShowRows();
        for (const Task& task : tasks)
            if (takes && task->task_status == Done)
                SendReveiceReward(task);
        // showdatas must be set by now, or OnHomeTask would put these straight back. The exchange
        // empties early_ first, so the loop walks a list that nobody adds to.
        for (const auto& [type, what] : std::exchange(early_, {}))
            OnHomeTask(type, what);
    };
    list_.Ask(PROTOCOLS::taskHome, {},
              SharedCall::Read("task_list", Callback<List<Task>>(this, take)));
}

// The first ones that are open.
void SceneHomeTaskView::ShowRows() {
    constexpr int Most = 3;
    // The rows must be gone at once: with a delayed removal the child count wouldn't fall and this
    // loop wouldn't end.
    while (showtaskpan->ChildCount() > 1)
        DestroyNow(showtaskpan->Child(1));
    for (const Task& task : showdatas) {
        // The count includes the pattern. With three rows it is 4, above Most, and further tasks
        // are passed over.
        if (task->task_status == Taken || showtaskpan->ChildCount() > Most)
            continue;
        auto row = showtaskpan->Child(0)->Copy(showtaskpan);
        row->SetActive(true);
        ShowTranslated(row->Find("content")->Get<engine::Label>(), task->task_name);
        row->Find("numcontent")
            ->Get<engine::Label>()
            ->SetText(ToText(task->task_finish_num) + "/" + ToText(task->task_need_num));
    }
    viewpan->SetActive(showtaskpan->ChildCount() > 1);
}

// -- What the user does ----------------------------------------------------------------------------------------------

void SceneHomeTaskView::OnHomeTask(const HomeTaskType& type, const std::string& what) {
    if (!showdatas.IsSet()) {
        early_.emplace_back(type, what);
        return;
    }
    // Placing a piece also serves a task for decorating, but not the other way round. An empty
    // task_type_prop takes whatever was used.
    auto counts = [&](const Task& task) {
        auto wanted = HomeTaskType(engine::ToInt(task->task_type_id));
        bool isPlacing =
            type == HomeTaskType::PlaceElement && wanted == HomeTaskType::DecorateElement;
        return task->task_status != Taken && (wanted == type || isPlacing) &&
               (task->task_type_prop.empty() || task->task_type_prop == what);
    };
    // One action is reported for one task, the first that fits. If others of its type are open,
    // SendComplete asks for the list.
    auto task = std::ranges::find_if(showdatas, counts);
    if (task == showdatas.end())
        return;
    // Drops an action left by SendCompleteTaskByIndex, which would otherwise run after the reward
    // of this other task.
    hometaskaction = {};
    SendComplete(*task);
}

void SceneHomeTaskView::SendCompleteTaskByIndex(int index, const Callback<>& action) {
    // The index counts in showdatas, where tasks already taken are included, and not in the rows
    // on screen.
    if (index < 0 || index >= int(showdatas.size()))
        return;
    hometaskaction = action;
    SendComplete(showdatas[index]);
}

void SceneHomeTaskView::SendComplete(const Task& task) {
    auto counted = [=, this](bool isNoted) {
        // Set when the answer comes, so a list asked for before this moment is refused in
        // LoadTasks.
        changed_ = Clock::SinceStart();
        // A reload brings new task objects, and counting on the old one would change nothing on
        // screen. If the panel was closed meanwhile, showdatas is unset and this is false: a noted
        // count then still goes on to its reward.
        const bool cameAnew = showdatas.IsSet() && !showdatas.Contains(task);
        const bool isOneOfSeveral = std::ranges::any_of(showdatas, [&](const Task& other) {
            return other != task && other->task_type_id == task->task_type_id &&
                   other->task_status != Taken;
        });
        // Asks for the list if this count may be wrong: it came anew, an answer was lost, or several tasks count this.
        if (cameAnew || !isNoted || isOneOfSeveral)
            return LoadTasks(true);
        // Capped at the need: 2 of 3 becomes 3 of 3 and claims the reward, and a further count
        // leaves it at 3.
        task->task_finish_num = std::min(task->task_finish_num + 1, task->task_need_num);
        ShowRows();
        if (task->task_finish_num == task->task_need_num)
            SendReveiceReward(task);
    };
    CustomUtils::ExtraDot(engine::ToInt(task->task_type_id), 1, task->task_type_prop, false,
                          {this, counted});
}

// -- Its stars -------------------------------------------------------------------------------------------------------

static void ChangeStars(const std::function<void(int&)>& change) {
    auto home = SceneHomeManager::Instance();
    // Without a loaded home there is no total to change, but the event below is sent all the same.
    if (home && home->sceneHomeSpawn && home->sceneHomeSpawn->mareaconfig)
        change(home->sceneHomeSpawn->mareaconfig->area_star);
    Watcher::Dispatch(MoxEventType::ReFreshHomeStar);
}

void SceneHomeTaskView::SendReveiceReward(const Task& task) {
    // The insert fails while a claim for this task is on its way, so a reload and a count that
    // both find it full send one request between them.
    if (task->task_status == Taken || !asked_.insert(task->task_id).second)
        return;
    auto take = [=, this](const Json& reply) {
        asked_.erase(task->task_id);
        task->task_status = Taken;
        changed_ = Clock::SinceStart();
        ChangeStars([&](int& stars) { stars += reply["astar"].AsInt(); });
        if (reply["code"].AsText() != "0") { // taken before: that answer got lost
            Purse::Receive({task->task_reward_jb, task->task_reward_zs});
            // Sets the total from the server instead of adding to it, so stars that were already
            // counted aren't counted twice.
            auto count = [](const Shared<Mox_SceneHome::family_area>& now) {
                ChangeStars([&](int& stars) { stars = now->area_star; });
            };
            stars_.Ask(PROTOCOLS::familyAreaList, {},
                       SharedCall::Read("family_area",
                                        Callback<Shared<Mox_SceneHome::family_area>>(count)));
        }
        ShowRows();
        ShowComplete(task);
        // Emptied before it runs, so it runs once and may itself set the next action.
        std::exchange(hometaskaction, {})();
    };
    auto refused = [=, this](const Json&) {
        // The task can be claimed again from here on. The reload is asked with false: with true, a
        // server that keeps refusing would be asked in a circle.
        asked_.erase(task->task_id);
        LoadTasks(false);
    };
    SharedCall::Ask(PROTOCOLS::taskHomeReceive, {{"task_id", task->task_id}}, {this, take},
                    {this, refused}, Asking::Quiet);
}

// A banner that comes up and goes.
void SceneHomeTaskView::ShowComplete(const Task& task) {
    Log::Info("完成任务:" + std::string(task->task_name));
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("hometask_complete",
                                                       Json::Object({{"task_id", task->task_id}}));
    ShowTranslated(completeitem->FindDeep("content")->Get<engine::Label>(), task->task_name);
    completeitem->SetActive(true);
    // Rises from -40 to 100; halfway, at t = 0.5, it is at 30.
    auto move = [item = completeitem](float t) {
        item->Rectangle().SetAnchoredPosition({0, engine::Mix(-40.f, 100.f, t)});
    };
    // When a second task finishes during the rise, the first movement must stop, or both would set
    // the position in turn.
    engine::KillTweens(completeitem);
    engine::StartTween(completeitem, 1.25f, move)
        .OnComplete({completeitem, [item = completeitem] {
                         engine::CallLater(item, 1, {item, [item] { item->SetActive(false); }});
                     }});
}
