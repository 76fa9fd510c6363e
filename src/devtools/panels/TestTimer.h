// TestTimer: writes a line into the log every `interval` seconds, to see whether the world's steps come in time.
#pragma once

class TestTimer final : public Behaviour {
    DESCRIBED(TestTimer)

    float interval = 0.2f;

protected:
    void Created() override;
    void FixedStep() override;

private:
    double t = 0; // of the last line
};
