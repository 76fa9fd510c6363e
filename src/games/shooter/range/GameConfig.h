// GameConfig: the toy guns that one can choose at the shooting range. Their numbers are for show, up to 1000; how they
// shoot is in their `fpsdata`.
#pragma once

namespace FPSGame {

class FPSWeaponData;

class GameConfig {
public:
    GameConfig(); // reads them anew
    static PerWorld<List<Shared<FPSWeaponData>>> triweapondatas;
};

} // namespace FPSGame
