// MovingPicture: the picture beside it swells a little whenever the letters of names move.
//
//   frame->ThisNode().GetOrAdd<engine::MovingPicture>();
#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

class MovingPicture final : public Behaviour {
    DESCRIBED(MovingPicture)

protected:
    void PerFrame() override;

private:
    float shown_ = 0; // how far they were in the last picture
};

} // namespace engine
