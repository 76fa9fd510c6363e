/*
 * Drives the two lists of a library panel, what is offered and what is bound, by switching their
 * nodes on and off. Find has to run first, since the other methods work on the lists and the
 * button it stores. A fresh start asked for while the offered list is hidden is only noted, and
 * Show catches up on it.
 */
#include "editor/components/libraries/LibraryUI.h"

#include "editor/components/DecComponentTotal.h"
#include "editor/components/libraries/DecUniversalScrollView.h"
#include "engine/controls/Button.h"

void LibraryPages::Find(const Node& panel, const Callback<>& add) {
    for (const auto& list : panel.GetAllBelow<DecUniversalScrollView>(Inactive::Include))
        (list->Tab() == Library::Bound ? bound_ : offered_) = list;
    AddAction = panel.FindDeep("AddAction");
    if (AddAction)
        AddAction->Get<engine::Button>()->clicked.Add(add);
    SetChosen(false);
    Hide();
}

void LibraryPages::Show(const Ref<WindowsInterface>& panel, Library::Tab tab) {
    offered_->ThisNode().SetActive(tab == Library::Offered);
    if (bound_)
        bound_->ThisNode().SetActive(tab == Library::Bound);
    if (AddAction)
        AddAction->SetActive(tab == Library::Offered);
    // Comes after SetActive, because BeginAnew puts the work off again for a list that is still
    // hidden.
    if (beginsAnew_ && tab == Library::Offered)
        BeginAnew();
    Renew();
    DecComponentTotal::Instance()->PopWindows(panel);
}

// So that nobody asks for entries before they are wanted.
void LibraryPages::Hide() const {
    for (const auto& list : {offered_, bound_})
        if (list)
            list->ThisNode().SetActive(false);
}

void LibraryPages::Renew() const {
    for (const auto& list : {offered_, bound_})
        if (list && list->ThisNode().IsActive())
            list->Renew();
}
void LibraryPages::BeginAnew() {
    beginsAnew_ = !offered_->ThisNode().IsActive(); // a hidden list begins anew once it shows
    if (!beginsAnew_)
        offered_->BeginAnew();
}

void LibraryPages::SetChosen(bool isAny) const {
    if (AddAction)
        AddAction->Get<engine::Button>()->SetInteractable(isAny);
}
