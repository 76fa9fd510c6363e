// TapPerson: a finger on somebody in the room, for parts of the tour. Whoever is still under way is waited for:
//
//   WalkThere(tour, *mia, {1, 0, 2});
//   TapPerson(tour, mia->id);
#pragma once

#include <string>

class Guest;
class Tour;

void WalkThere(Tour& tour, Guest& guest, Vector3 place); // until the user sees them stand there
void TapPerson(Tour& tour, const std::string& userId); // where the camera sees them, once both rest
