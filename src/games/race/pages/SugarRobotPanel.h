// SugarRobotPanel: for those who try the obstacle race alone: it brings robots, and plays tricks on the user's racer. The command
// "robots" of the console opens and closes it.
#pragma once

class SugarRobotPanel final : public Behaviour {
    DESCRIBED(SugarRobotPanel)

    static void Open(); // closes it if it is open

    // -- For the template; without a racer they do nothing ------------------------------------------------------------------
    void AddRobot();
    void FastPass(); // asks the server as if at the finish
    void Death();
    void Huati();
    void Restore();
    void StartRecord();
    void EndRecord();
    void PlayRecord();
};
