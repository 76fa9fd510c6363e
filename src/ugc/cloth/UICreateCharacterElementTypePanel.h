// UICreateCharacterElementTypePanel: a tab for each type of clothes that one can paint.
#pragma once

namespace VantaClient {
class UserElementSubTypeData;
}

class UICreateCharacterElementTypePanel final : public Behaviour {
    DESCRIBED(UICreateCharacterElementTypePanel)

    void Init(const List<Shared<VantaClient::UserElementSubTypeData>>& types);

private:
    Ref<Node> Item;
};
