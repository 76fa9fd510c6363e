// TapPerson: other people in the user's room, and a finger on them, for parts of the tour. Whoever is still under way is
// waited for:
//
//   auto mia = Invite("Mia", "moon-garden");
//   WalkThere(tour, *mia, {1, 0, 2});
//   TapPerson(tour, mia->id);
#pragma once

#include <string>

class Guest;
class Tour;

Ref<Guest> Invite(const std::string& name, const std::string& room,
                  Vector3 place = {});                   // who walks there
void WalkThere(Tour& tour, Guest& guest, Vector3 place); // until the user sees them stand there
void TapPerson(Tour& tour, const std::string& userId); // where the camera sees them, once both rest
