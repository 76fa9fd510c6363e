#include "games/module/MoxGameConfig.h"

#include "games/stage/TPSWeaponConfig.h"
#include "ugc/UGCGuideVideoConfig.h"

void MoxGameConfig::Init(const Json& tables) {
    DANGame::TPSWeaponConfig::Init(tables);
    UGCGuideVideoConfig::Init(tables);
    NotYetBuilt(); // the tables of the other games
}
