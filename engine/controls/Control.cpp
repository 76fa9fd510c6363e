/*
 * Keeps the two states that controls share, usable and held, and shows them. Pointer events and
 * Disabled go through Hold, which darkens the shape, shrinks the node and tells the subclass.
 * Changes of the usable state go through UpdateLook, which picks one set of colours and leaves it
 * to ControlLook to apply and undo them. The static tests decide which points belong to a control,
 * and they count as if it weren't shrunk.
 */
#include "engine/controls/Control.h"

#include "engine/base/Type.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Control, Behaviour, FIELDS(interactable_, off_, shrinks_, shape_))

constexpr float HeldScale = 0.96f, FadedAlpha = 0.4f;

bool Control::IsInteractable() const {
    return interactable_ && CanvasGroup::At(ThisNode()).interactable;
}

void Control::SetInteractable(bool interactable) {
    if (interactable_ == interactable)
        return;
    interactable_ = interactable;
    // A control switched off under a finger lets go at once, since a finger only starts a hold
    // while it can be used.
    if (!interactable)
        Hold(false);
    UpdateLook();
}

Ref<Picture> Control::Shape() const { return shape_ ? shape_ : Get<Picture>(); }

// A finger at its edge stays on it while it shrinks.
Vector2 Control::Unshrunk(const Visual& visual, Vector2 point) {
    auto control = visual.Get<Control>();
    // At scale 0.96 a finger 100 from the centre reads as about 104 in the node's own space; times
    // 0.96 it is 100 again.
    return control ? point * control->shrunk_ : point;
}

bool Control::IsDrawnAt(const Visual& visual, Vector2 point) {
    return visual.Area().Contains(Unshrunk(visual, point));
}

bool Control::IsMeantAt(const Visual& visual, Vector2 point) {
    Rect area = visual.Area();
    float touch = Theme::Current().lengths["touch"];
    // Each side grows by itself: with a touch length of 80, an area of 40 by 120 answers as 80 by
    // 120 around the same centre.
    Vector2 size{std::max(area.width, touch), std::max(area.height, touch)};
    Vector2 low = area.Centre() - size / 2;
    return Rect{low.x, low.y, size.x, size.y}.Contains(Unshrunk(visual, point));
}

namespace {

// What a finger meets between the parts of a control that has no shape of its own.
class ControlArea final : public Visual {
    DESCRIBED(ControlArea)
    bool Covers(Vector2 point) const override { return Control::IsMeantAt(*this, point); }

protected:
    void Draw(Paint&) override {}
};
DESCRIBE(ControlArea, Visual)

} // namespace

void Control::Enabled() {
    if (!Get<Visual>())
        ThisNode().Add<ControlArea>();
    UpdateLook();
}

void Control::Disabled() { Hold(false); }

void Control::OnPointerDown(const PointerEvent&) {
    if (IsInteractable())
        Hold(true);
}

void Control::OnPointerUp(const PointerEvent&) { Hold(false); }

void Control::UpdateLook() {
    // Changes made before it runs aren't lost: Enabled comes back here.
    if (!IsRunning())
        return;
    auto colours = StateColours();
    if (!interactable_ && off_ == OffLook::Faded) {
        // Being off replaces the subclass's colours; with AllFaded and AsEver they stay.
        colours = ControlLook::Colours{.inkAlpha = FadedAlpha};
    } else if (!interactable_ && off_ == OffLook::Grey) {
        const Theme& theme = Theme::Current();
        colours = {.fill = theme.fills["field"], .ink = theme.colours["ink_off"], .shadow = false};
    }
    if (off_ == OffLook::AllFaded)
        ThisNode().GetOrAdd<CanvasGroup>()->SetAlpha(interactable_ ? 1 : FadedAlpha);
    look_.Show(ThisNode(), Shape(), colours, KeepsItsColours());
}

void Control::Hold(bool held) {
    // Repeated calls end here, so HeldChanged hears only real changes.
    if (held_ == held)
        return;
    held_ = held;
    const Theme& theme = Theme::Current();
    if (Ref<Picture> shape = Shape())
        shape->SetVeil(held ? theme.colours["pressed"] : Colour::Clear);
    if (shrinks_)
        Shrink(held);
    HeldChanged(held);
}

void Control::Shrink(bool held) {

    // Others may scale the node meanwhile, so only the own part is changed.
    auto shrink = [this](float part) {
        Node& node = ThisNode();
        // Scaling by the ratio keeps what others did: a node at 2 goes to 1.92, and 1 / 0.96
        // brings it back to 2.
        node.SetLocalScale(node.LocalScale() * (part / shrunk_));
        shrunk_ = part;
    };
    if (!IsRunning())
        return shrink(1);
    // The old tween must stop, or two would write shrunk_; the new one starts from the part
    // reached so far.
    KillTweens(this);
    StartTween(
        this, Theme::Current().times["press"],
        [shrink, from = shrunk_, to = held ? HeldScale : 1](float t) { shrink(Mix(from, to, t)); })
        .SetRealTime();
}

} // namespace engine
