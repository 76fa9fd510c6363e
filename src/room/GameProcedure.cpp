#include "room/GameProcedure.h"

DESCRIBE(GameProcedure, Singleton<GameProcedure>)
