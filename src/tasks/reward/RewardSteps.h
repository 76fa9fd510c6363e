// RewardSteps: shows what somebody has got one after the other, with a tap between them: coins, diamonds, then each
// thing. The template is Tasks/RewardSteps.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine

class RewardSteps final : public Behaviour {
    DESCRIBED(RewardSteps)

    struct Thing {
        std::string icon, text; // no icon: coins or diamonds
        bool isDiamonds = false;
    };
    static std::vector<Thing> Of(const Json& reply); // its "ajb", "azs" and "abag"
    enum class Guided { No, Yes };                   // then the guide's hand may lie over it
    // `ended` follows the tap after the last one; at once when there is none.
    void Show(std::vector<Thing> things, const Callback<>& ended, Guided isGuided = Guided::No);
    void Next();

private:
    Ref<Node> coins, diamonds;
    Ref<engine::Picture> thing;
    Ref<engine::Label> text;
    std::vector<Thing> left_;
    Callback<> ended_;
};
