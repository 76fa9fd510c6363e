// The classes of this folder that are made by their names. Each game has its own list.
#pragma once

void RegisterGamesClasses();

namespace GameClasses {
void DrawGuess();
void Framework();
void Match();
void Runner();
void Shooter();
void Stage();
} // namespace GameClasses
