// RobotPanel: for those who try a game alone: a panel that brings robots into the room, and whatever else its game has for them.
// The command "robots" of the console opens and closes it. A room's kind names its template.
#pragma once

class RobotPanel {
public:
    static void Open(); // or closes the one that is open
};
