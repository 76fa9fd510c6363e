#include "ui/dialogs/LeaveQuestion.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

static PerWorld<Ref<Node>> question;
static PerWorld<Callback<bool>> plain; // what the dialog of all answers
static PerWorld<int> questions;        // a save may end when the user is elsewhere

void LeaveQuestion::Ask(const Callback<>& leave, const Save& save, const Ref<Node>& parent) {
    Close();
    auto asked = ConstantUtils::LoadResouces<Node>(
        "UI/Common/LeaveQuestion",
        parent ? parent : brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup));
    *question = asked;
    if (!save) {
        asked->FindDeep("Save")->SetActive(false);
        ConstantUtils::FindObject<engine::Label>("Box/Title", asked)->SetText("不保存就离开？");
    }
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(asked);
    auto answer = [asked](const char* name, const Callback<>& then) {
        asked->FindDeep(name)->Get<engine::Button>()->clicked.Add([=] {
            if (*question != asked) // answered already
                return;
            Close();
            then();
        });
    };
    answer("Behind", {});
    answer("Stay", {});
    answer("Leave", leave);
    answer("Save", [=] {
        save([=, now = *questions](bool isSaved) {
            if (isSaved && now == *questions)
                leave();
        });
    });
}

static Callback<bool> Answer(const Callback<>& leave) {
    LeaveQuestion::Close();
    return *plain = [leave](bool isSure) {
        if (isSure)
            leave();
    };
}

void LeaveQuestion::AskInGame(const Callback<>& leave) {
    HintBillboard::Show("退出房间", "游戏正在进行中，确定要退出房间吗?", Answer(leave), true, 0.2f,
                        Colour::White, Colour::Clear, "去意已决", "继续游戏");
}
void LeaveQuestion::AskWhileWriting(const Callback<>& leave) {
    HintBillboard::Show("提示", "放弃发布吗？写好的内容会丢失", Answer(leave), true, 0.2f,
                        Colour::White, Colour::Clear, "不发布", "继续写");
}

void LeaveQuestion::Close() {
    ++*questions;
    if (auto open = std::exchange(*question, nullptr))
        Destroy(open);
    if (auto asked = std::exchange(*plain, {}))
        HintBillboard::TakeBack(asked);
}
