#include "social/settings/OptionLanguageView.h"

#include "config/account/MainAccountData.h"
#include "config/language/LanguageData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"
#include "util/CustomUtils.h"

DESCRIBE(OptionLanguageView, Behaviour, FIELDS(obj_languageItem, tran_languagePar),
         METHODS(BackFun))

using MultipleLanguage::MultipleLanguageManager;

void OptionLanguageView::CreateLanguageItem() {
    Callback<List<Shared<LanguageData>>> show(this, &OptionLanguageView::ShowRows);
    languages_.Ask(PROTOCOLS::languagelist, {}, SharedCall::Read("language_list", show));
}

void OptionLanguageView::ShowRows(const List<Shared<LanguageData>>& languages) {
    for (Node* row : tran_languagePar->Children())
        if (row != obj_languageItem)
            Destroy(row);
    for (const auto& language : languages) {
        auto row = obj_languageItem->Copy(tran_languagePar);
        row->SetActive(true);
        row->SetName(language->language_name);
        ConstantUtils::SetMultipleLanguageText(row->GetBelow<engine::Label>(Inactive::Include),
                                               language->language_desc);
        row->Get<engine::Button>()->clicked.Add(
            {this, [this, name = std::string(language->language_name)] { Choose(name); }});
    }
    ShowChosen();
}

// Marks the language that shows. The account may have another one, on a phone where the user hasn't chosen yet.
void OptionLanguageView::ShowChosen() {
    const std::string& shown = MultipleLanguageManager::GetInstance()->LanguageType();
    for (Node* row : tran_languagePar->Children())
        if (auto mark = row->FindDeep("PickOn"))
            mark->SetActive(row->Name() == shown);
}

// The choices on all pages like this one: the last one counts, and if it fails, the last one that the account has
// taken.
struct Choices {
    Text kept;         // what the account has taken
    std::string shown; // what the client showed then
    int keptNumber = 0, last = 0;
    bool hasFailed = false; // the last one
};
static PerWorld<Choices> choices;

// What can't be had, or what the server refuses to remember, is taken back, also when this page has closed meanwhile.
void OptionLanguageView::Choose(const std::string& language) {
    auto user = MainAccountData::Instance()->userBase;
    if (choices->last == 0) {
        choices->kept = user->language;
        choices->shown = MultipleLanguageManager::GetInstance()->LanguageType();
    }
    const int number = ++choices->last;
    choices->hasFailed = false;
    user->language = language;
    auto mark = [page = Ref(this)] {
        if (page)
            page->ShowChosen();
    };
    auto end = [=](bool isKept) {
        if (isKept && number > choices->keptNumber) {
            choices->keptNumber = number;
            choices->kept = choices->shown = language;
        }
        if (!isKept && number == choices->last)
            choices->hasFailed = true;
        if (!choices->hasFailed || user->language == choices->kept)
            return;
        user->language = choices->kept;
        Watcher::Dispatch(CustomUtils::LanguageChange, choices->shown,
                          Callback<bool>([=](bool) { mark(); }));
    };
    auto refused = [=](const Json& refusal) {
        end(false);
        SharedCall::SayRefused(refusal); // comes last, to say so in the old language
    };
    auto set = [=](bool worked) {
        if (!worked) {
            if (number == choices->last)
                Toast("加载失败");
            return end(false);
        }
        mark();
        SharedCall::Ask(PROTOCOLS::userLanguageSet, {{"language", language}},
                        Callback<Json>([=](const Json&) { end(true); }), refused);
    };
    Watcher::Dispatch(CustomUtils::LanguageChange, language, Callback<bool>(set));
}

void OptionLanguageView::BackFun() {
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_LANGUAGE_VIEW);
    SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
}
