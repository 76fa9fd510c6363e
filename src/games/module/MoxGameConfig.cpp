#include "games/module/MoxGameConfig.h"

#include "games/stage/DANGameConfig.h"
#include "home/guide/SceneHomeGuideConfig.h"
#include "media/PersonViewConfig.h"
#include "player/guns/TPSWeaponConfig.h"
#include "ugc/UGCGuideVideoConfig.h"

void MoxGameConfig::Init(const Json& tables) {
    PersonViewConfig::Init(tables);
    DANGame::DANGameConfig::Init(tables);
    DANGame::TPSWeaponConfig::Init(tables);
    UGCGuideVideoConfig::Init(tables);
    Mox_SceneHome::SceneHomeGuideConfig::Init(tables);
}
