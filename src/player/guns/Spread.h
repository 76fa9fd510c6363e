// Where the darts of toy guns go.
#pragma once

// What the cross on the screen is on, as seen from the muzzle. None without a camera.
constexpr Vector2 CrossOverShoulder(0.5f, 2 / 3.f), CrossBeforeEyes(0.5f, 0.5f);
std::optional<Vector3> AimedAt(Vector3 muzzle, float range, Vector2 cross = CrossOverShoulder);

// Nearly that way: no two fly quite the same.
Vector3 Spread(Vector3 direction);

// What somebody else's client says of a shot: "0.1,0,0.9". None when that is damaged.
std::optional<Vector3> ReadShot(const std::string& direction);
