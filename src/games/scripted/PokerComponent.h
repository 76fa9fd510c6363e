// PokerComponent: a table in a room at which people play cards. Scripts know the game: their class PokerComponent goes
// onto the table, and hears on Watcher, as "PokerTable", the guid of one at which the user wants to sit down.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {
class PokerSaveData final : public ComponentData {
    DESCRIBED(PokerSaveData)
};
} // namespace ObjComponentConfig

class PokerComponent final : public ComponentUniBase<ObjComponentConfig::PokerSaveData> {
    DESCRIBED(PokerComponent)

    static bool InitObject(const SavedComponent& saved);
    void Play() override;
};
