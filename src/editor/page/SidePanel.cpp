/*
 * Slides a panel in from beyond the left edge and out again by tweening its anchored x.
 */
#include "editor/page/SidePanel.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

DESCRIBE(SidePanel, MoxForm)

void SidePanel::SlideTo(float x, const Callback<>& done) {
    auto& place = ThisNode().Rectangle();
    // Both directions share one tween; a slide still running would go on setting the position
    // against the new one.
    slide_.Kill();
    slide_ =
        engine::StartTween(this, engine::Theme::Current().times["normal"],
                           [&place, from = place.AnchoredPosition(), x](float part) {
                               place.SetAnchoredPosition({engine::Mix(from.x, x, part), from.y});
                           })
            .SetEase(engine::Ease::OutCubic)
            .OnComplete(done);
}

void SidePanel::OpenForm() {
    MoxForm::OpenForm();
    auto& place = ThisNode().Rectangle();
    // A panel 300 wide starts at x -300 and slides to 0.
    place.SetAnchoredPosition({-place.Width(), place.AnchoredPosition().y});
    SlideTo(0, {});
}

void SidePanel::SlideOut() {
    SlideTo(-ThisNode().Rectangle().Width(), {this, [this] { MoxForm::HideForm(); }});
}
