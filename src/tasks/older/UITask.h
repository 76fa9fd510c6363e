// UITask: the tabs of the older tasks' page, with dots where something can be taken.
#pragma once

class UITaskListBase;

class UITask final : public Behaviour {
    DESCRIBED(UITask)

    void Btn_BackFun();
    void ShowRiChang(const bool& on);
    void ShowChengJiu(const bool& on);
    void ShowXinShou(const bool& on);

protected:
    void Created() override;

private:
    void Task_Update_numFun(const int& daily, const int& achievements);
    void OnProgress(const Json&, const Json&);

    Ref<UITaskListBase> mRiChangList, mChengJiuList, mXinShouList;
    Ref<Node> mRiChang_tishi, mChengJiu_tishi;
};
