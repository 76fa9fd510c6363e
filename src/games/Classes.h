// The classes of this folder that are made by their names. Each game has its own list.
#pragma once

void RegisterGamesClasses();

namespace GameClasses {
void Cooking();
void DrawGuess();
void Framework();
void Hiding();
void Match();
void Runner();
void Scripted();
void Shooter();
void Spacewolf();
void Stage();
void StageKinds();
void StagePages();
void Web();
void Werewolf();
void WhoIsSpy();
void WhoIsSpyViews();
} // namespace GameClasses
