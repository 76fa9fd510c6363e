// The classes of this folder that are made by their names, and what each kind of component is made by. A folder below has
// its own list, and a new component stands in that: without a line there it is left out of the scene.
#pragma once

void RegisterComponentsClasses();

namespace ComponentClasses {
void Album();
void Animation();
void Boards();
void Cameras();
void Courses();
void Effects();
void Fireworks();
void Fishing();
void Framework();
void Furniture();
void Held();
void Lighting();
void Lines();
void Motion();
void Music();
void Plots();
void Rides();
void Rules();
void Screens();
void Seats();
void Shopping();
void Sport();
} // namespace ComponentClasses
