// PrefabDes: ends its node after a time, even while the game stands still.
#pragma once

class PrefabDes final : public Behaviour {
    DESCRIBED(PrefabDes)

    void SetTime(float seconds);
};
