// ActionListUI: what avatars can do at a thing.
#pragma once

#include "editor/components/libraries/KindsListUI.h"

// Lists avatar actions by kind. A kind comes whole in one answer, so IsOnePage ends the loading
// after the first page.
class ActionListUI final : public KindsListUI {
    DESCRIBED(ActionListUI)

protected:
    void LoadKinds(const Callback<std::optional<Kinds>>& done) override;
    void LoadPage(const std::string& kind, int page,
                  const Callback<std::optional<Page>>& done) override;
    bool IsOnePage() const override { return true; }
};
