// DoubleAction: what two people do together. The first seven end by themselves; in the others one of them leads
// until somebody lets go. The numbers go to the others in the room.
#pragma once

ENUM(DoubleAction, Hug1, Hug2, Hug3, ClapHand, FistPound, TouchHead, Propose, PrincessEmbrace,
     BackHuman, HoldHand)
