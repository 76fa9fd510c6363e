#include "engine/controls/ColourDot.h"

#include "engine/base/Type.h"
#include "engine/ui/Picture.h"

namespace engine {

DESCRIBE(ColourDot, Behaviour, FIELDS(colour_, dot_))

void ColourDot::Created() {
    if (colour_.empty())
        return;
    if (auto colour = Colour::Parse(colour_))
        SetColour(*colour);
    else
        dot_->SetFill(colour_);
}

void ColourDot::SetColour(Colour colour) {
    dot_->SetFill(colour);
    constexpr float AlmostWhite = 0.88f; // paler dots get an outline: on a card they would be lost
    bool isPale = std::min({colour.r, colour.g, colour.b}) > AlmostWhite;
    dot_->SetOutline(isPale ? Outline("line 3") : Outline());
}

} // namespace engine
