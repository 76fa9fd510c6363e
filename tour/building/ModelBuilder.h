// ModelBuilder: the way into the model builder and out of it, and fingers at what stands there, for the walks of the tour.
#pragma once

#include "tour/Tour.h"

namespace ModelBuilder {

void Open(Tour& tour); // a new model, from the hub
void Tap(Tour& tour,
         const std::string& path); // in the builder's UI; it may have to be scrolled there
void TapAt(Tour& tour, Vector3 place);
// From one place in the world to another, as far as one can see.
void Pull(Tour& tour, Vector3 from, Vector3 to);
Vector3 HandleAt(Vector3 axis); // the end of an arrow, in the axes of the handles

} // namespace ModelBuilder
