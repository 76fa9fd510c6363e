#include "games/module/MoxGameConfig.h"

#include "games/stage/TPSWeaponConfig.h"

void MoxGameConfig::Init(const Json& tables) {
    DANGame::TPSWeaponConfig::Init(tables);
    NotYetBuilt(); // the tables of the other games
}
