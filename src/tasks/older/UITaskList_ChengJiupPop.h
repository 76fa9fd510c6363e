// UITaskList_ChengJiupPop: asks before the reward of one task is taken. Its template is Tasks/Claim.
//
//   ConstantUtils::LoadResouces<UITaskList_ChengJiupPop>("Tasks/Claim", page)
//       ->OnShow(UITaskList_ChengJiupPop::Daily, task->task_id, diamonds, coins, {this, &TaskList::Refresh});
#pragma once

namespace engine {
class Label;
}

class UITaskList_ChengJiupPop final : public Behaviour {
    DESCRIBED(UITaskList_ChengJiupPop)

    enum Type { Daily = 1, Achievement, OfNewcomers };
    void OnShow(int type, const std::string& task_id, int zs, int jb,
                const Callback<>& action); // once it was taken
    void Btn_OK();
    void Btn_Close() { ThisNode().SetActive(false); }

private:
    void Btn_OkBack();

    int mTaskType = Daily;
    std::string mtask_id;
    int mMoney_jb = 0, mMoney_zs = 0;
    Callback<> mAction;

    // From the template.
    Ref<Node> mJinBi, mZuanShi;
    Ref<engine::Label> mJinBiText, mZuanShiText;
};
