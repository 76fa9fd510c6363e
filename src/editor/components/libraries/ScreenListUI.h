// ScreenListUI: the films that a screen can play.
#pragma once

#include "components/screens/ScreenVideoSelect.h"
#include "editor/components/libraries/LibraryUI.h"

class ScreenListUI final : public LibraryUI<AnimatorEditor::ScreenVideoSelect> {
    DESCRIBED(ScreenListUI)

protected:
    bool IsComplete() const override { return isLoaded_; }
    void Load(const Callback<bool>& done) override;
    Look LookOf(const AnimatorEditor::ScreenVideoSelect& film) const override;
    void Take(const Entry& entry) override;

private:
    // Set once a reply has been read. After a failure it stays false, so IsComplete still says
    // that something is to come and Load can be called again.
    bool isLoaded_ = false;
};
