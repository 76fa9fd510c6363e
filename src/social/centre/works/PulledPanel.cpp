/*
 * Lets one finger pull a panel up or down, and slides it to a resting place when let go. up_ is
 * its distance from where it began; drags and slides both change it through Place. A pull down
 * from the lower resting place takes it off the page, puts it back and calls `left`.
 */
#include "social/centre/works/PulledPanel.h"

#include "engine/scene/Tween.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(PulledPanel, Behaviour, FIELDS(mask, highest))

void PulledPanel::Created() { top_ = ThisNode().Rectangle().OffsetMax().y; }
void PulledPanel::Disabled() {
    finger_.reset();
    // Stopped before Place, or the slide would go on moving the panel. The mask is switched off
    // here because a slide cut short doesn't get to do so.
    engine::KillTweens(this);
    Place(0);
    if (mask) // null when the page itself ends
        mask->SetActive(false);
}

// Upwards it grows, so that more of it shows; downwards it keeps its size.
void PulledPanel::Place(float up) {
    up_ = up;
    auto& place = ThisNode().Rectangle();
    // With up = 200 the lower edge stays at 0 and the upper one rises by 200; with up = -200 both
    // sink by 200.
    place.SetOffsets({place.OffsetMin().x, std::min(up, 0.0f)}, {place.OffsetMax().x, top_ + up});
}

void PulledPanel::SlideTo(float up, const Callback<>& then) {
    mask->SetActive(true);
    constexpr float seconds = 0.6f;
    engine::StartTween(this, seconds,
                       [this, from = up_, up](float t) { Place(engine::Mix(from, up, t)); })
        .SetEase(engine::Ease::OutCubic)
        .OnComplete({this, [this, then] {
                         mask->SetActive(false);
                         then();
                     }});
}

void PulledPanel::OnBeginDrag(const engine::PointerEvent& event) {
    // A second finger is ignored, and so is any finger during a slide, for which the mask is on.
    if (finger_ || mask->IsSwitchedOn())
        return;
    finger_ = event.pointer;
    from_ = up_;
}

void PulledPanel::OnDrag(const engine::PointerEvent& event) {
    if (finger_ == event.pointer)
        Place(std::min(up_ + event.DeltaIn(*ThisNode().Parent()).y, highest));
}

void PulledPanel::OnEndDrag(const engine::PointerEvent& event) {
    // Measured from where the pull began, limits included. From 0, a way of 250 goes to `highest`,
    // 100 goes back to 0, and -350 leaves the page; from `highest`, -350 only leads to 0.
    constexpr float down = -350, up = 250; // how far a pull has to go
    if (finger_ != event.pointer)
        return;
    finger_.reset();
    const float way = up_ - from_;
    if (way >= up)
        return SlideTo(highest);
    if (way > down)
        return SlideTo(from_);
    if (from_ > 0)
        return SlideTo(0);
    SlideTo(-ThisNode().Rectangle().Height(), {this, [this] {
                                                   // Back in place before `left` is called, so the
                                                   // panel is there when the page is next seen.
                                                   Place(0);
                                                   left();
                                               }});
}
