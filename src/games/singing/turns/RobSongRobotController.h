// RobSongRobotController: for those who try singing in turns alone: it brings robots, and closes the room. The command "robots"
// of the console opens and closes it.
#pragma once

class RobSongRobotController final : public Behaviour {
    DESCRIBED(RobSongRobotController)

    static void Open(); // or closes it

    // -- For the template --------------------------------------------------------------------------------------------------
    void AddBot(); // nothing where there are many people already
    void RemoveRoom();
};
