// SKRobotUiTest: the starship's RobotPanel: it brings robots, asks for the user's own role, and records walks.
#pragma once

#include "games/framework/StepTimer.h"

namespace engine {
class InputField;
class Label;
} // namespace engine

class SKRobotUiTest final : public Behaviour {
    DESCRIBED(SKRobotUiTest)

    // -- For the template ----------------------------------------------------------------------------------------------
    void OnClick(); // folds it up, or opens it again
    void AddBot();
    void Play(int identity); // an eSKIdentity
    void StartRecord();
    void StopRecord();
    void ShowZombie(); // one of two costumes, beside the user

private:
    void ShowTime();

    Ref<Node> scrollRect;
    Ref<engine::InputField> inputField; // the name of the walk
    Ref<engine::Label> times;
    int t = 0; // seconds recorded
    StepTimer loopTimer;
};
