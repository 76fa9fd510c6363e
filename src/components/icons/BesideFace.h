// Where the sign of a thing goes that would lie on the user's face, to the side of it, or on the room's buttons. All places
// are in the space of the sign's parent, which is as large as the screen.
#pragma once

Vector2 BesideFace(const Node& sign, float width, Vector2 place);
Vector2 BesideButtons(const Node& sign, Vector2 size, float reachesDown, Vector2 place);

// In the world: the middle of the user's head, if it is to be seen.
std::optional<Vector3> OwnFace();
