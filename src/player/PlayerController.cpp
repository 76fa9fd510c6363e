#include "player/PlayerController.h"

DESCRIBE(PlayerController, Singleton<PlayerController>, FIELDS(_role))
