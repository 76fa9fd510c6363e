// UniversalSingleListUI: lets the user choose one of some entries, whatever they are.
#pragma once

#include "editor/components/libraries/LibraryUI.h"
#include "proto/records/PersonList.h"

class UniversalSingleListUI final : public LibraryUI<AnimatorEditor::PersonList> {
    DESCRIBED(UniversalSingleListUI)

    // Without a list nothing happens.
    void Enter(const List<Entry>& lists, const Callback<Entry>& callback);

protected:
    Look LookOf(const AnimatorEditor::PersonList& entry) const override;
    void Take(const Entry& entry) override { callback_(entry); }

private:
    Callback<Entry> callback_;
};
