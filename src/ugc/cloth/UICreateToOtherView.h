// UICreateToOtherView: for a button that leads to one of the create hub's tabs.
#pragma once

class UICreateToOtherView final : public Behaviour {
    DESCRIBED(UICreateToOtherView)

    void ToOtherView(int index); // a UgcTab
};
