// RobotUiTest: the RobotPanel of werewolves: it brings robots into the room, and asks for the user's own role.
#pragma once

class RobotUiTest final : public Behaviour {
    DESCRIBED(RobotUiTest)

    void AddBot();
    void Play(int identity); // an eLRSIdentity
    void OnClick();          // folds it up, or opens it again

private:
    Ref<Node> scrollRect;
};
