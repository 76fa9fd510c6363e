// UITaskListBase: a list of the older tasks' page. Each row is a chain of steps of which the first shows whose reward
// wasn't taken; short tasks have one step.
#pragma once

#include "net/http/Meanwhile.h"
#include "tasks/older/TaskDailyData.h"

class TaskRow;
namespace engine {
class Button;
class Label;
class Progress;
} // namespace engine

class UITaskListBase : public Behaviour {
    DESCRIBED(UITaskListBase)
    using Chain = TaskAchievementData::Chain;
    using Step = Shared<TaskDailyDataList>;

    void onShow(bool show); // asks for the tasks at the first time, and after a refusal
    void Again() { GetJsonData(false); }
    void Renew();    // what was told may be outdated
    void ShowRows(); // as far as they are; each stays where it is

protected:
    void Created() override;
    // Shows the list. `again`: what is known of it may be wrong.
    virtual void GetJsonData(bool) {}
    virtual void Claim(const std::string&, const Callback<Json>&, const Callback<Json>&) {}
    struct Dots {
        int daily = 0, achievements = 0;
    };
    virtual Dots Counted() const { return {}; } // where one less waits once a reward was taken
    virtual void Show(const List<Chain>& chains);
    void OnRefused(const Json&);             // the list
    void OnClaimRefused(const Json& reason); // what it shows may be outdated
    static List<Chain> ChainsOf(const List<Step>& tasks);
    virtual DoneRows Order() const { return DoneRows::LatestFirst; }

    Meanwhile<TaskMsg::Status> taken_; // a list that was on its way shows it, too

    // From the template.
    Ref<Node> Rows, Failed;

private:
    void ItemCallList(const Step& step);
    static void ShowTaken(const TaskDailyDataList& step, const Dots& counted);

    List<Chain> mJsonDataList; // in the server's order; unset: not told yet
    List<Chain> rows_;         // the same as they show
};

class UITaskList_RiChang final : public UITaskListBase {
    DESCRIBED(UITaskList_RiChang)
    void Btn_LinQuFun();

protected:
    void GetJsonData(bool again) override;
    void Claim(const std::string& id, const Callback<Json>& done,
               const Callback<Json>& failed) override;
    Dots Counted() const override { return {.daily = 1}; }
    void Show(const List<Chain>& chains) override;
    DoneRows Order() const override { return DoneRows::InOrder; }

private:
    void ShowWholeDay();

    Ref<engine::Progress> mBar;
    Ref<engine::Label> mBarText, mRewardText, mRewardDiamonds;
    Ref<engine::Button> mLinQuBtn; // for all of the day's tasks
};

class UITaskList_ChengJiu : public UITaskListBase {
    DESCRIBED(UITaskList_ChengJiu)

protected:
    void GetJsonData(bool again) override;
    void Claim(const std::string& id, const Callback<Json>& done,
               const Callback<Json>& failed) override;
    Dots Counted() const override { return {.achievements = 1}; }
};

// The same for other pages: it keeps nothing, and asks each time.
class UITaskList_ChengJiuOne final : public UITaskList_ChengJiu {
    DESCRIBED(UITaskList_ChengJiuOne)

protected:
    void GetJsonData(bool again) override;
};

class UITaskList_XinShou final : public UITaskListBase {
    DESCRIBED(UITaskList_XinShou)

protected:
    void GetJsonData(bool again) override;
    void Claim(const std::string& id, const Callback<Json>& done,
               const Callback<Json>& failed) override;
};
