// SugarPersonRewardPanel: the user's own avatar, with what it has won in the obstacle race.
#pragma once

class AvatarStage;
namespace engine {
class Label;
}

class SugarPersonRewardPanel final : public Behaviour {
    DESCRIBED(SugarPersonRewardPanel)

    void Show(const std::string& reward);

    // -- For the template ------------------------------------------------------------------------------------------------
    void Leave();
    void PlayAgain();

private:
    Ref<engine::Label> Reward;
    Ref<AvatarStage> Player;
};
