// LRSResultUserItem: somebody when all cards are open: who they were, and what became of them.
#pragma once

namespace engine {
class Label;
}
class LRSUser;

class LRSResultUserItem final : public Behaviour {
    DESCRIBED(LRSResultUserItem)

    void SetData(const LRSUser& user);

private:
    Ref<Node> Head, identitytip; // from the template
    Ref<engine::Label> sit, _name, deadresult;
};
