// Where a sign of a thing goes that would lie on the user's face: to the side of it. Both places are in the space of the
// sign's parent.
#pragma once

Vector2 BesideFace(const Node& sign, float width, Vector2 place);
