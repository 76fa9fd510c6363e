// UICreateCharacterElementListPanel: clothes that one can paint.
#pragma once

class ElementData;

class UICreateCharacterElementListPanel final : public Behaviour {
    DESCRIBED(UICreateCharacterElementListPanel)

    void Init(const List<Shared<ElementData>>& clothes);

private:
    Ref<Node> Item, Nothing;
};
