// SceneDetailCost: what entering a room takes of the user's stamina, and how much of it they have.
#pragma once

#include "net/http/UntilThere.h"

namespace engine {
class Label;
}
class UserTL;

class SceneDetailCost final : public Behaviour {
    DESCRIBED(SceneDetailCost)

    void Show(int num); // 0: nothing shows, and everybody can enter
    bool CanEnter() const { return _tlNum >= costNum; }

private:
    void OnStamina(const Shared<UserTL>& stamina);
    Routine IETLShow(); // it grows again

    Ref<engine::Label> text_tLNum, text_tLCost;
    static constexpr int Unknown = 999999; // then the server alone decides
    int _tlNum = Unknown, costNum = 0;
    UntilThere stamina_{this};
    double next_ = 0; // when there is more, in Clock::SinceStart()
};
