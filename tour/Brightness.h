// Brightness: how light the picture is that a walk took last, so that it notices what somebody would see there.
//
//   tour.Snap("night");
//   tour.Expect(Brightness() < noon, "the night is as light as the day");
#pragma once

float Brightness();                             // of all of it, from 0 to 1
float Brightness(Vector2 middle, float radius); // in pixels, from its lower left corner
