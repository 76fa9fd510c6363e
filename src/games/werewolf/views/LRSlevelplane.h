// LRSlevelplane: asks whether the user wants to get up from their seat.
#pragma once

class LRSlevelplane final : public Behaviour {
    DESCRIBED(LRSlevelplane)

    void SetShow(bool isshow); // false takes an open question back

protected:
    void Destroyed() override { SetShow(false); }

private:
    void Answer(bool getsUp);
};
