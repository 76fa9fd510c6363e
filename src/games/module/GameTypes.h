// GameType, GameState: the games that go through states, and these. Their names are those of the states' classes:
// Mox_HL.DMM_Playing.
#pragma once

namespace Mox_HL {

// A stage of a match has the number of its room's type.
ENUM(GameType, FPS = 0, DMM = 1, TuYa = 250, Glass = 251, Race = 252, Shoot = 253, MuTouRen = 254,
     RandomRace = 255)
ENUM(GameState, None, Init, Ready, Idle, Start, Playing, Over, Quit)

} // namespace Mox_HL
