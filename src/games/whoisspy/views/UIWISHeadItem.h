// UIWISHeadItem: somebody at the table: their head and the number of their seat. The user's own number is coral.
#pragma once

namespace engine {
class Label;
}

class UIWISHeadItem final : public Behaviour {
    DESCRIBED(UIWISHeadItem)

    void Show(std::uint32_t sit, const std::string& userId);

private:
    // From the template.
    Ref<Node> MeImg;
    Ref<engine::Label> Sit;
};

// UIVoteItem: the small head of somebody who voted. A ring marks the user's own.
class UIVoteItem final : public Behaviour {
    DESCRIBED(UIVoteItem)

    void Refresh(bool isSelf, std::uint32_t sit);

private:
    Ref<Node> isSelf; // from the template
    Ref<engine::Label> id;
};
