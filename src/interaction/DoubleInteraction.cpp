#include "interaction/DoubleInteraction.h"

#include "player/others/Ai.h"

DESCRIBE(DoubleInteraction, Singleton<DoubleInteraction>)

void DoubleInteraction::End(const Ref<Ai>&) { NotYetBuilt(); }
void DoubleInteraction::InitiatInviterefuse(int, const Ref<Ai>&, int) { NotYetBuilt(); }
