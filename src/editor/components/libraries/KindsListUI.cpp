/*
 * Loads the kinds first and then, page by page, the entries of the kind whose chip is on. Each
 * kind keeps its own entries and page number, so going back to it shows what has already come.
 * Load does one step per call, and subclasses only fetch.
 */
#include "editor/components/libraries/KindsListUI.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"

#include <algorithm>

void KindsListUI::Enter(const Callback<Entry>& callback) {
    callback_ = callback;
    ButDefault();
}

KindsListUI::Kind* KindsListUI::Find(const std::string& id) {
    auto found = std::ranges::find(kinds_, id, &Kind::id);
    return found == kinds_.end() ? nullptr : &*found;
}

// -- The chips -------------------------------------------------------------------------------------------------------

void KindsListUI::TakeKinds(const Kinds& kinds) {
    auto chip = ThisNode().FindDeep("ItemGame");
    kinds_ = kinds;
    // Set before ShowKinds, so that a Load set off by the new choice goes on to pages instead of
    // asking for the kinds again.
    hasKinds_ = true;
    for (Kind& kind : kinds_) {
        auto node = chip->CopyAs(kind.id, chip->Parent());
        ShowTranslated(node->GetBelow<engine::Label>(Inactive::Include), kind.name);
        kind.chip = node->Get<engine::Toggle>();
        kind.chip->changed.Add({this, [this, id = kind.id](bool isOn) {
                                    if (isOn)
                                        ChooseKind(id);
                                }});
    }
    ShowKinds(only_);
}

void KindsListUI::ShowKinds(const std::string& only) {
    only_ = only;
    Kind* first = nullptr;
    for (Kind& kind : kinds_) {
        bool isShown = only.empty() || kind.id == only;
        kind.chip->ThisNode().SetActive(isShown);
        // The current kind wins if it is shown, otherwise the first one shown. With a, b and c
        // shown and b current, a is taken and then replaced by b.
        if (isShown && (!first || kind.id == kind_))
            first = &kind;
    }
    if (!first)
        return;
    // The chip is set without telling its listener, so the kind is chosen by hand in the next
    // step.
    first->chip->SetOnSilently(true);
    ChooseKind(first->id);
}

void KindsListUI::ChooseKind(const std::string& id) {
    if (id == std::exchange(kind_, id))
        return;
    BeginAnew();
}

// -- The entries -----------------------------------------------------------------------------------------------------

const std::vector<KindsListUI::Entry>& KindsListUI::Offers() const {
    auto found = std::ranges::find(kinds_, kind_, &Kind::id);
    return found == kinds_.end() ? offers_ : found->entries;
}

bool KindsListUI::IsComplete() const {
    auto found = std::ranges::find(kinds_, kind_, &Kind::id);
    // Without a chosen kind there is more to come only until the kinds have arrived.
    return found == kinds_.end() ? hasKinds_ : found->isComplete;
}

void KindsListUI::Load(const Callback<bool>& done) {
    if (!hasKinds_) {
        auto take = [=, this](const std::optional<Kinds>& kinds) {
            if (kinds && !hasKinds_)
                TakeKinds(*kinds);
            done(kinds.has_value());
        };
        return LoadKinds({this, take});
    }
    Kind* kind = Find(kind_);
    if (!kind)
        return done(true);
    // The kind is held by id, as another chip may be chosen before the answer comes. It can still
    // be found then, because kinds_ is filled only once.
    auto take = [=, this, id = kind_, page = kind->page + 1](const std::optional<Page>& entries) {
        Kind* of = Find(id);
        // If page 3 was asked for twice, the first answer raises the count from 2 to 3, and the
        // second fails 3 + 1 == 3 and is dropped. Both still report success.
        if (entries && of->page + 1 == page) { // a page that was asked for twice counts once
            of->page = page;
            of->entries.insert(of->entries.end(), entries->begin(), entries->end());
            of->isComplete = entries->empty() || IsOnePage();
        }
        done(entries.has_value());
    };
    LoadPage(kind->id, kind->page + 1, {this, take});
}

Library::Look KindsListUI::LookOf(const AnimatorEditor::PersonList& entry) const {
    return {entry.info, entry.pathUrl};
}
