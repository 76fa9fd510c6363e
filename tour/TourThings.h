// TourThings: the things of a room that parts of the tour use.
//
//   auto board = FindThing(tour, ComponentClass::WriteCharSave);
//   StandAt(board->ThisNode().PointToWorld({0, 0, 1.6f}), board->ThisNode().Angles().y + 180);
//   TapIcon(tour, board);
#pragma once

#include "components/framework/ComponentClass.h"

class SceneElement;
class Tour;

// The first of its kind, or a later one, as soon as the room has it.
Ref<SceneElement> FindThing(Tour& tour, ComponentClass kind, std::size_t which = 0);
bool IsOffered(const Ref<SceneElement>& thing); // its icon can be tapped
void TapIcon(Tour& tour, const Ref<SceneElement>& thing);
