#include "player/Player.h"

DESCRIBE(Player, Behaviour)
