// SKRobotUiTest: a panel for those who try the game on the starship alone: it brings robots, asks for the user's own role,
// and records walks. The command "robots" of the console opens and closes it, if the setting "testers" is on.
#pragma once

#include "games/framework/StepTimer.h"

namespace engine {
class InputField;
class Label;
} // namespace engine

class SKRobotUiTest final : public Behaviour {
    DESCRIBED(SKRobotUiTest)

    static void Open(); // closes it if it is open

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
