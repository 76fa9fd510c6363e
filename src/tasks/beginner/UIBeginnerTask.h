// UIBeginnerTask: a page of which one panel shows, by its BeginnerTaskType: its nodes have their names. The first tasks
// have such a page, and those at home.
#pragma once

#include "tasks/beginner/BeginnerTaskShowData.h"

class RewardSteps;

class UIBeginnerTask final : public Behaviour {
    DESCRIBED(UIBeginnerTask)

    void ShowAllList(BeginnerTaskType type, const Any& data = {});
    void Open(BeginnerTaskType type, const Any& data = {}); // over the one that shows

protected:
    void Created() override;

private:
    void CloseAll();
};

class UIBeginnerTask_Base : public Behaviour {
    DESCRIBED(UIBeginnerTask_Base)

    virtual void OnShow(const Any&) {}
    void InitUserGuideConfig(); // the guide may point at it from now on
    Ref<UIBeginnerTask> Page() const;
};

class UIBeginnerTask_TaskGuide final : public UIBeginnerTask_Base {
    DESCRIBED(UIBeginnerTask_TaskGuide)
    void OnShow(const Any&) override { InitUserGuideConfig(); }
    void Btn_Close();
};

// Goods, one after the other.
class UIBeginnerTask_TaskReceive final : public UIBeginnerTask_Base {
    DESCRIBED(UIBeginnerTask_TaskReceive)
    void OnShow(const Any& data) override;

private:
    Ref<RewardSteps> Steps;
};

// What a task of the guide has brought.
class UIBeginnerTask_TaskReachTarget final : public UIBeginnerTask_Base {
    DESCRIBED(UIBeginnerTask_TaskReachTarget)
    void OnShow(const Any& data) override;

private:
    Ref<RewardSteps> Steps;
};

class UIBeginnerTask_TaskGuideEnd final : public UIBeginnerTask_Base {
    DESCRIBED(UIBeginnerTask_TaskGuideEnd)
    void OnShow(const Any&) override { InitUserGuideConfig(); }
    void Btn_Back();
    void Btn_Home();
};
