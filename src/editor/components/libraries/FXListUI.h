// FXListUI: the effects that a thing can have: sparks, smoke, confetti.
#pragma once

#include "editor/components/libraries/LibraryUI.h"
#include "proto/records/PersonList.h"

class FXListUI final : public LibraryUI<AnimatorEditor::PersonList> {
    DESCRIBED(FXListUI)

protected:
    const std::vector<Entry>& Offers() const override;
    Look LookOf(const AnimatorEditor::PersonList& entry) const override;
    void Take(const Entry& entry) override;
};
