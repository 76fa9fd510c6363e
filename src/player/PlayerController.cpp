#include "player/PlayerController.h"

DESCRIBE(PlayerController, Singleton<PlayerController>)
