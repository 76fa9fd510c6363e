// DoubleInteraction: what two people do together, such as a hug: it asks the other, answers, and brings them
// side by side.
#pragma once

#include "core/Singleton.h"

class Ai;

class DoubleInteraction final : public Singleton<DoubleInteraction> {
    DESCRIBED(DoubleInteraction)

    void End(const Ref<Ai>& ai); // whatever that avatar is doing with somebody
    // `type`: 2 takes the user's own invitation back.
    void InitiatInviterefuse(int ActionType, const Ref<Ai>& ai, int type);
};
