// The part of MultipleLanguageManager that keeps what is on the screen in the user's language.
#include "config/language/MultipleLanguageManager.h"
#include "config/language/MultipleLanguageText.h"
#include "engine/controls/DropDown.h"
#include "engine/ui/Label.h"

namespace MultipleLanguage {

using engine::DropDown, engine::Label;

std::string MultipleLanguageManager::MultipleLanguageText_Get(
    const Ref<Label>& label, const std::string& text, const std::vector<std::string>& args) {
    mUIText[label] = {text, args};
    std::string translated = MultipleLanguageText_Get(text, args);
    label->SetText(translated);
    return translated;
}

template <class M>
static void ForgetEnded(M& map) {
    for (auto one = map.begin(); one != map.end();)
        one = one->first ? std::next(one) : map.erase(one);
}

// Numbers and signs are the code's.
static bool HasWords(const std::string& text) {
    return std::ranges::any_of(text, [](unsigned char c) {
        const bool isChinese = c >= 0xE3 && c < 0xF0; // as the first byte of a character
        return isChinese || std::isalpha(c);
    });
}

void MultipleLanguageManager::EnterLanguageUIPrefab(const Ref<Node>& node) {
    ForgetEnded(mUIPrefabsText);
    ForgetEnded(mUIText);
    ForgetEnded(mUIOptions);
    auto& texts = mUIPrefabsText[node];
    for (const Ref<Label>& label : node->GetAllBelow<Label>(Inactive::Include)) {
        if (&label->ThisNode() == node)
            continue;
        // A page that enters again may show other texts by now; those it came with count.
        const std::string& text =
            texts.emplace(label, HasWords(label->Text()) ? label->Text() : "").first->second;
        if (!text.empty()) // empty ones are filled by code, or by the user
            label->SetText(MultipleLanguageText_Get(text));
    }
    for (const auto& list : node->GetAllBelow<DropDown>(Inactive::Include))
        if (mUIOptions.emplace(list, list->Options()).second)
            ShowOptions(*list, list->Options());
}

void MultipleLanguageManager::ShowOptions(DropDown& list, const List<std::string>& options) {
    if (options.empty()) // code fills those without any
        return;
    List<std::string> shown;
    for (const std::string& option : options)
        shown.push_back(MultipleLanguageText_Get(option));
    list.SetOptions(shown);
}

void MultipleLanguageManager::ExitLanguageUIPrefab(const Ref<Node>& node) {
    mUIPrefabsText.erase(node);
}

void MultipleLanguageManager::MultipleLanguageText_Add(const Ref<MultipleLanguageText>& mark) {
    if (std::ranges::find(mAllMultipleLanguage, mark) == mAllMultipleLanguage.end())
        mAllMultipleLanguage.push_back(mark);
}
void MultipleLanguageManager::MultipleLanguageText_Remove(const Ref<MultipleLanguageText>& mark) {
    std::erase(mAllMultipleLanguage, mark);
}
void MultipleLanguageManager::MultipleLanguageText_ChangeAll() {
    std::erase_if(mAllMultipleLanguage, [](const auto& mark) { return !mark; });
    for (const auto& mark : std::vector(mAllMultipleLanguage))
        if (mark)
            mark->InitText();
}

// Rows of lists are copies of one that was translated before: they show what it did, in the language that ends.
void MultipleLanguageManager::RememberCopies() {
    // Where code wrote something else since, a name for example, the translated text is gone.
    for (auto one = mUIText.begin(); one != mUIText.end();) {
        const auto& [label, shown] = *one;
        const bool isThere =
            label && label->Text() == MultipleLanguageText_Get(shown.text, shown.args);
        one = isThere ? std::next(one) : mUIText.erase(one);
    }
    for (auto& [node, texts] : mUIPrefabsText) {
        if (!node)
            continue;
        std::map<std::pair<std::string, std::string>, std::string> known; // by name and what shows
        for (const auto& [label, text] : texts)
            if (label && !text.empty())
                known[{label->ThisNode().Name(), MultipleLanguageText_Get(text)}] = text;
        for (const Ref<Label>& label : node->GetAllBelow<Label>(Inactive::Include))
            if (auto row = known.find({label->ThisNode().Name(), label->Text()});
                row != known.end())
                texts.emplace(label, row->second);
    }
}

void MultipleLanguageManager::UpdateLanguageUIPrefab() {
    for (const auto& [node, texts] : mUIPrefabsText)
        for (const auto& [label, text] : texts)
            if (label && !text.empty())
                label->SetText(MultipleLanguageText_Get(text));
    for (const auto& [label, shown] : mUIText)
        if (label)
            label->SetText(MultipleLanguageText_Get(shown.text, shown.args));
    for (const auto& [list, options] : mUIOptions)
        if (list)
            ShowOptions(*list, options);
}

} // namespace MultipleLanguage
