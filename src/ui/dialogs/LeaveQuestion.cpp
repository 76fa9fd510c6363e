/*
 * Asks before somebody leaves, either in a dialog loaded from a prefab or on a HintBillboard. Each
 * way in runs Close first, which empties the shared state of this world, and then sets its own. In
 * a dialog, Answer wires the buttons so that a tap closes the question before its consequence
 * runs. Close also hands the pending leave callback to callers who send the user elsewhere.
 */
#include "ui/dialogs/LeaveQuestion.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

static PerWorld<Ref<Node>> question;
static PerWorld<Callback<bool>> plain; // what the dialog of all answers
static PerWorld<Callback<>> agreed;    // what follows if they leave; may outlast the question
static PerWorld<Callback<>> goOn;      // set while one about a game is open
static PerWorld<int> questions;        // a save may end when the user is elsewhere

// `asked` is the dialog that the button belongs to. After the first tap `question` is empty or
// holds another dialog, so a second tap does nothing. Close runs before `then`, which may open the
// next question; the other way round, Close would destroy that one.
static void Answer(const Ref<Node>& asked, const char* button, const Callback<>& then) {
    asked->FindDeep(button)->Get<engine::Button>()->clicked.Add([=] {
        if (*question != asked) // answered already
            return;
        LeaveQuestion::Close();
        then();
    });
}

static Ref<Node> Open(const char* page, const Callback<>& leave, const Ref<Node>& parent = {}) {
    // Has to come before the lines below, since it would empty `question` and `agreed` again.
    LeaveQuestion::Close();
    AskedNow::InDialog(); // which also ends the typing: a team may take along somebody who writes
    auto asked = *question = ConstantUtils::LoadResouces<Node>(
        page,
        parent ? parent : brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup));
    Answer(asked, "Behind", {});
    Answer(asked, "Stay", {});
    Answer(asked, "Leave", leave);
    *agreed = leave;
    return asked;
}

static void Translate(const Ref<Node>& asked) {
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(asked);
}

void LeaveQuestion::Ask(const Callback<>& leave, const Save& save, const Ref<Node>& parent) {
    auto asked = Open("UI/Common/LeaveQuestion", leave, parent);
    if (!save) {
        asked->FindDeep("Save")->SetActive(false);
        ConstantUtils::FindObject<engine::Label>("Box/Title", asked)->SetText("不保存就离开？");
    }
    Translate(asked);
    Answer(asked, "Save", [=] {
        // The count is taken after the tap has closed the dialog. If that made it 6 and another
        // Close makes it 7 before the save ends, 6 no longer matches and `leave` isn't called.
        save([=, now = *questions](bool isSaved) {
            if (isSaved && now == *questions)
                leave();
        });
    });
}

void LeaveQuestion::AskInGame(const Callback<>& leave, const Callback<>& on) {
    Translate(Open("UI/Common/LeaveGame", leave));
    *goOn = on;
}

void LeaveQuestion::GameIsOver() {
    // Copied out, because Close empties `goOn` before the copy is called.
    if (auto on = *goOn) {
        Close();
        on();
    }
}

static Callback<bool> AskPlainly(const Callback<>& leave) {
    LeaveQuestion::Close();
    *agreed = leave;
    // Kept under `plain` so that Close can take back this very callback from the billboard.
    return *plain = [leave](bool isSure) {
        if (isSure)
            leave();
    };
}

void LeaveQuestion::AskAboutFilm(const Callback<>& leave) {
    HintBillboard::Show("提示", "不保留这段影片吗？", AskPlainly(leave));
}

void LeaveQuestion::AskWhileWriting(const Callback<>& leave) {
    HintBillboard::Show("提示", "放弃发布吗？写好的内容会丢失", AskPlainly(leave), true, 0.2f,
                        Colour::White, Colour::Clear, "不发布", "继续写");
}

Callback<> LeaveQuestion::Close() {
    // Counts even when nothing is open, which also cuts off a save that is still running.
    ++*questions;
    *goOn = {};
    const auto open = std::exchange(*question, nullptr);
    if (open)
        Destroy(open);
    const auto asked = std::exchange(*plain, {});
    // An answer on the billboard leaves `plain` and `agreed` set, so TakeBack has to tell whether
    // that question still showed. If it didn't, and no dialog was open, the old `leave` is dropped
    // here.
    const bool isAsked = (asked && HintBillboard::TakeBack(asked)) || open;
    const auto leave = std::exchange(*agreed, {});
    return isAsked ? leave : Callback<>();
}
bool LeaveQuestion::TakeBack(const Callback<>& leave) {
    // Compared before closing, so a question with another `leave` stays open.
    return leave && *agreed == leave && Close();
}
