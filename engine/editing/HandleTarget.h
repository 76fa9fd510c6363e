// HandleTarget: what handles pull at: things, or parts of a mesh.
#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Vector.h"

namespace engine {

class HandleTarget {
public:
    virtual ~HandleTarget() = default;

    virtual bool IsThere() const = 0; // otherwise there are no handles
    virtual Vector3 Place() const = 0;
    virtual Quaternion Turn() const = 0; // how the handles stand

    // One pull, of which each call tells the whole so far: how far, how turned, and how much larger since Begin.
    virtual void Begin() = 0;
    virtual void Move(Vector3 way) = 0;
    virtual void Rotate(Quaternion by) = 0; // in the world
    virtual void Scale(Vector3 by) = 0;     // along the axes of Turn()
    virtual void End() = 0;                 // becomes one step to undo
};

} // namespace engine
