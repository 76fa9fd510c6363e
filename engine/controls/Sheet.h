// Sheet: the box of a sheet at the bottom of the screen. It can be dragged down; let go far enough or
// in motion it leaves and tells so, else it comes back.
#pragma once

#include "engine/base/Callback.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Handler.h"

#include <optional>

namespace engine {

class Sheet final : public Behaviour, public PointerHandler {
    DESCRIBED(Sheet)

    Listeners<> closed;

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void Enabled() override;

private:
    void MoveTo(float down); // units below its place

    Handler close_;
    std::optional<int> finger_; // that leads
    float down_ = 0;
    float speed_ = 0; // units a second, smoothed
};

} // namespace engine
