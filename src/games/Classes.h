// The classes of this folder that are made by their names. Each game has its own list.
#pragma once

void RegisterGamesClasses();

namespace GameClasses {
void Cooking();
void DJBooth();
void DrawGuess();
void Hiding();
void Instruments();
void Match();
void Parkour();
void Race();
void RaceResults();
void Runner();
void RunnerPages();
void Scripted();
void Shooter();
void Singing();
void SingingTurns();
void Spacewolf();
void Stage();
void StageKinds();
void StagePages();
void Web();
void Werewolf();
void WhoIsSpy();
void WhoIsSpyViews();
} // namespace GameClasses
