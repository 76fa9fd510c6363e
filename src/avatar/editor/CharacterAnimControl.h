// CharacterAnimControl: lets an avatar dance while one band of the music is loud: its animator's "Check" is on then.
#pragma once

class AudioController;
namespace engine {
class Animator;
}

class CharacterAnimControl final : public Behaviour {
    DESCRIBED(CharacterAnimControl)

    Ref<AudioController> audioController;
    int bandFrequency = 0;
    float threshold = 0;

protected:
    void FirstRun() override;
    void PerFrame() override;

private:
    Ref<engine::Animator> animator;
    bool isPlaying = false;
};
