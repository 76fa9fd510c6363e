// LRSIntroTipPlane: who is who among the cards, and what each of them can do.
#pragma once

namespace engine {
class Label;
}

class LRSIntroTipPlane final : public Behaviour {
    DESCRIBED(LRSIntroTipPlane)

    void SetActive(bool show);   // with all cards
    void ShowRole(int identity); // an eLRSIdentity, larger and with its goal
    void ClosePlane();           // first that one, then all

protected:
    void Created() override;

private:
    // From the template.
    Ref<Node> p, cards, detail, picture;
    Ref<engine::Label> title, skill, goal;
};
