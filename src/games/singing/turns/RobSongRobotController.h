// RobSongRobotController: the RobotPanel of singing in turns: it brings robots, and closes the room.
#pragma once

class RobSongRobotController final : public Behaviour {
    DESCRIBED(RobSongRobotController)

    // -- For the template --------------------------------------------------------------------------------------------------
    void AddBot(); // nothing where there are many people already
    void RemoveRoom();
};
