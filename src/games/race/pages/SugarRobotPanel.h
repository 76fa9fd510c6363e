// SugarRobotPanel: the obstacle race's RobotPanel: it brings robots, and plays tricks on the user's racer.
#pragma once

class SugarRobotPanel final : public Behaviour {
    DESCRIBED(SugarRobotPanel)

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
