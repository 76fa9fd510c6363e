/*
 * Turns a message with texts and a callback into a page with two answers. `mOptionViewData` is the
 * question still waiting for its answer. It is emptied before the callback is called, so each
 * question is answered at most once, whether by a button or by a newer question.
 */
#include "ui/dialogs/UIOptionController.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommonOptionViewData, Record, FIELDS(title, desc, comfirmText, cancelText))
DESCRIBE(UIOptionController, brask::uikit::BaseController)
DESCRIBE(UIOptionView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void UIOptionController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_OPTION_VIEW, {this, &UIOptionController::OnOpenOptionView});
}

void UIOptionController::OnOpenOptionView(const Any& question) {
    auto data = question.TryAs<Shared<CommonOptionViewData>>().value_or(nullptr);
    if (!data)
        return Log::Warning("a question without its texts");
    // If the same action asks again, it gets no answer for the older question; just the texts
    // change.
    if (auto older = std::exchange(mOptionViewData, nullptr);
        older && older->action != data->action)
        older->action(false); // the older question gets a no, since somebody waits
    mOptionViewData = data;
    // Wired only when Open returns true: adding the handlers again on the same page would call
    // OnAnswer twice for one tap.
    if (UIManager::Open(mOptionView, EnumUIView::UIOptionView)) {
        auto answers = [this](const char* button, bool yes) {
            mOptionView->Frame()->FindDeep(button)->Get<engine::Button>()->clicked.Add(
                {this, [this, yes] { OnAnswer(yes); }});
        };
        answers("surelevelBtn", true);
        answers("cancellevelBtn", false);
        // A tap beside the question counts as no.
        answers("Behind", false);
    }
    mOptionView->Show(); // shows also if it was hidden with all others
    auto show = [this](const char* node, const std::string& text) {
        auto place = mOptionView->Frame()->FindDeep(node);
        // An empty text hides its whole node, so a question with an empty `cancelText` has no
        // second button. The label below is looked up among inactive nodes too, as its node may
        // just have been switched off.
        place->SetActive(!text.empty());
        ShowTranslated(place->GetBelow<engine::Label>(Inactive::Include), text);
    };
    show("title", data->title);
    show("desc", data->desc);
    show("surelevelBtn", data->comfirmText);
    show("cancellevelBtn", data->cancelText);
}

void UIOptionController::TakeBack(const Callback<bool>& action) {
    // The action identifies the question, so a later one from somebody else stays open.
    if (!instance || !instance->mOptionViewData || instance->mOptionViewData->action != action)
        return;
    // Emptied without calling the action: who takes a question back hears no answer.
    instance->mOptionViewData = nullptr;
    UIManager::Close(instance->mOptionView);
}

// The page closes first, since the answer may raise the next question.
void UIOptionController::OnAnswer(bool yes) {
    UIManager::Close(mOptionView);
    // A second tap finds nothing here and does nothing. The field is free again before the action
    // runs, so a question that it raises is kept.
    if (auto data = std::exchange(mOptionViewData, nullptr))
        data->action(yes);
}
