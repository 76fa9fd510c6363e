// UIChatShortcuts: what one says often, above a chat's input. A tap says it and closes the list.
#pragma once

class UIChatShortcuts final : public Behaviour {
    DESCRIBED(UIChatShortcuts)

    void OpenOrClose() { ThisNode().SetActive(!ThisNode().IsSwitchedOn()); }

    Listeners<std::string> Chosen;

protected:
    void Created() override;

private:
    Ref<Node> ShortcutsItem;
};
