// RobotUiTest: a panel for those who try a game of werewolves alone: it brings robots into the room, and asks for the
// user's own role. The command "robots" of the console opens and closes it.
#pragma once

class RobotUiTest final : public Behaviour {
    DESCRIBED(RobotUiTest)

    static void Open(); // or closes it
    void AddBot();
    void Play(int identity); // an eLRSIdentity
    void OnClick();          // folds it up, or opens it again

private:
    Ref<Node> scrollRect;
};
