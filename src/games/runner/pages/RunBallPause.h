// RunBallPause: what the pause button opens.
#pragma once

class RunBallPause final : public Behaviour {
    DESCRIBED(RunBallPause)

    void Open(); // also while the other thumb is on the track
    void GoOn();
    void Again();

private:
    Ref<Node> panel; // from the template
};
