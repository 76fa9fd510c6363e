// ParkourPassResult: a level is done: its stars come one by one, and the user chooses where to go on.
#pragma once

namespace engine {
class Label;
}

class ParkourPassResult final : public Behaviour {
    DESCRIBED(ParkourPassResult)

    void Show(const std::string& stageId, const std::string& time, int stars);
    Listeners<> levels; // the user wants to see all of them

    // -- For the template ------------------------------------------------------------------------------------------------
    void SelectLevel() { levels(); }
    void Restart();
    void Next();
    void Exit();
    void Share();

protected:
    void Destroyed() override { Destroy(confetti_); }

private:
    void Throw(); // confetti, over the avatar

    Ref<engine::Label> mLevelNumber, mTime;
    List<Ref<Node>> mStars;
    Ref<Node> mNext, confetti_;
};
