// UseInteractionState: what the user's avatar is busy with.
#pragma once

ENUM(UseInteractionState, None, Vehicle, SingleAction, DoubleAction, Fishing, Basket, RideTake,
     FireWork, Skier, doubleActionImageCard, Game)
