// TextLinks: makes the links of a label answer taps: "I agree to the <a href=terms>Terms of Use</a>".
#pragma once

#include "engine/base/Callback.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Handler.h"

namespace engine {

class TextLinks final : public Behaviour, public PointerHandler {
    DESCRIBED(TextLinks)

    Listeners<std::string> clicked; // with the link's target

    void OnPointerClick(const PointerEvent& event) override;

private:
    Handler click_;
};

} // namespace engine
