// UICreateCharacterElementListPanel: clothes that one can paint.
#pragma once

class ElementData;

class UICreateCharacterElementListPanel final : public Behaviour {
    DESCRIBED(UICreateCharacterElementListPanel)

    void Init(const List<Shared<ElementData>>& clothes); // with more behind them they stay

private:
    Ref<Node> Item, Nothing;
    List<Shared<ElementData>> shown_;
};
