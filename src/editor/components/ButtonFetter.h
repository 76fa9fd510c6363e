// ButtonFetter: the buttons of a panel, of which one is chosen.
// Not in use yet: CurrentBut.
#pragma once

#include "editor/components/ChosenButton.h"

class ButtonFetter {
public:
    void EventBut(Behaviour* panel, const std::vector<Ref<engine::Button>>& buttons);
    Ref<engine::Button> CurrentBut() const { return m_current_But.Get(); }
    void SetCurrentBut(const Ref<engine::Button>& button) { m_current_But.Set(button); }

    Callback<int> callback; // which one was tapped

private:
    ChosenButton m_current_But;
};
