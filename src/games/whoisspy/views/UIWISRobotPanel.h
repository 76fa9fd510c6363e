// UIWISRobotPanel: the RobotPanel of "who is the spy?": it brings robots to the table.
#pragma once

class UIWISRobotPanel final : public Behaviour {
    DESCRIBED(UIWISRobotPanel)

    // -- For the template ----------------------------------------------------------------------------------------------
    void Add();
    void Remove();
    void Ready(); // all without a seat take one
    void RemoveAll();
};
