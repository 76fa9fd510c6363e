// UIWISRobotPanel: for those who try "who is the spy?" alone: it brings robots to the table. The command "robots" of the
// console opens and closes it.
#pragma once

class UIWISRobotPanel final : public Behaviour {
    DESCRIBED(UIWISRobotPanel)

    static void Open(); // closes it if it is open

    // -- For the template ----------------------------------------------------------------------------------------------
    void Add();
    void Remove();
    void Ready(); // all without a seat take one
    void RemoveAll();
};
