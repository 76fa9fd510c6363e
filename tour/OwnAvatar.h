// OwnAvatar: the user in a room, for parts of the tour.
//
//   StandAt({0, 0, 2}, 180);
//   Go(0, 1); // straight on
//   tour.Wait(1);
//   Go(0, 0);
//   tour.Expect(Place().z < 1, "nobody gets on");
#pragma once

#include <functional>

class Tour;

Vector3 Place();
bool IsFree(); // no thing and no game holds them

void StandAt(Vector3 place, float yaw); // the camera looks the same way
void WalkTo(Vector3 place);             // straight on, feeling what is there
void Go(float x, float y);              // by the stick, until it is let go
void GoTowards(Vector3 way);            // as the world has it, wherever the camera looks
void HoldStick(Vector2 pixels);         // the same with a thumb, until Touch::Up
// After games that had stick and camera.
void WalkElsewhere(Tour& tour, const std::function<void(double)>& live);
