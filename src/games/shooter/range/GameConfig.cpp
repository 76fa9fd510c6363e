/*
 * Reads the guns of the shooting range from a JSON file into a list that is kept per world.
 */
#include "games/shooter/range/GameConfig.h"

#include "engine/files/Content.h"
#include "player/guns/FPSGameWeapon.h"

namespace FPSGame {

PerWorld<List<Shared<FPSWeaponData>>> GameConfig::triweapondatas;

GameConfig::GameConfig() {
    // Emptied before reading, so a file that can't be read or parsed throws and leaves no guns.
    triweapondatas->clear();
    auto text = engine::Content::Read("json/rangeguns.json");
    auto guns = text ? Json::Parse(*text) : engine::Failure(text.error());
    if (!guns)
        throw Error(guns.error());
    // A row that can't be converted or has no fpsdata is skipped; the others still count.
    for (const Json& row : guns->Items())
        if (auto gun = engine::FromJson<FPSWeaponData>(row); gun && gun->fpsdata)
            triweapondatas->push_back(gun);
}

} // namespace FPSGame
