// The physics library, and our numbers as it writes them. Only the .cpp files of this folder see it.
#pragma once

#include "engine/math/Box.h"

#include <btBulletDynamicsCommon.h>

namespace engine {

inline btVector3 ToBullet(Vector3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
inline Vector3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quaternion FromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }

} // namespace engine
