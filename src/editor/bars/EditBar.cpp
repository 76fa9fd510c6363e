/*
 * Counts the fingers on a bar, turns what they change into one undo step, and places the bar
 * beside the thing's outline on the screen. Hold keeps the State before the first finger, and
 * Finish compares it with the State after the last. SetFollowPos goes from Seen through Around to
 * Arrange, and leaves the bar alone while fingers_ is above zero. Derived bars choose through Kind
 * what State reads.
 */
#include "editor/bars/EditBar.h"

#include "building/BuildObject.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(EditBar, FollowBar)

using engine::Rect;

// -- The step --------------------------------------------------------------------------------------------------------

void EditBar::OnInit(const Ref<Node>& thing) {
    FollowBar::OnInit(thing);
    // Before m_mbuild changes, so that a step still open is recorded for the former thing.
    Finish();
    isUsed_ = false;
    m_mbuild = thing->Get<BuildObject>();
}

void EditBar::ClearBar() { SetVisible(false); }
// Switched off while held, it still records what was changed so far.
void EditBar::Disabled() { Finish(); }

Vector3 EditBar::State() const {
    const Node& node = m_mbuild->ThisNode();
    return Kind() == StepType::move  ? node.Position()
           : Kind() == StepType::rot ? node.Angles()
                                     : node.LocalScale();
}

void EditBar::Hold(bool isHeld) {
    isUsed_ = true;
    if (!isHeld) {
        // The last finger closes the step. A release that comes after Finish has already set the
        // count to zero does nothing.
        if (fingers_ == 1)
            Finish();
        else if (fingers_ > 0)
            --fingers_;
        return;
    }
    if (fingers_++ == 0 && m_mbuild)
        before_ = State();
}

void EditBar::Finish() {
    fingers_ = 0;
    // Taking the value out lets Finish run again, as from Disabled after a release, without adding
    // a second step.
    const auto before = std::exchange(before_, std::nullopt);
    constexpr float unseen = 0.005f; // hundredths are saved
    if (!before || !m_mbuild || Vector3::Distance(*before, State()) < unseen)
        return;
    auto step = Create<DecorateStep::OperatingStepsData>(m_mbuild, Kind());
    step->SetRevokeData(*before);
    step->SetStepData(State());
    OperatingStepManager::AddSteps(step);
}

// -- Its place -------------------------------------------------------------------------------------------------------

void EditBar::SetFollowPos(bool update) {
    FollowBar::SetFollowPos(update);
    if (IsHeld()) // it stays under the finger
        return;
    auto thing = Seen();
    auto group = ThisNode().GetOrAdd<engine::CanvasGroup>();
    group->SetAlpha(thing ? 1 : 0);
    // While the thing is out of sight the bar is transparent and lets touches through to what is
    // behind it.
    group->SetBlocksPointers(bool(thing));
    if (thing)
        Arrange(Around(*thing));
}

bool EditBar::View::IsLike(const View& other) const {
    auto isNear = [](Vector3 a, Vector3 b) { return (a - b).Length() < 0.01f; };
    return thing == other.thing && isNear(place, other.place) && isNear(eye, other.eye) &&
           isNear(way, other.way);
}

// What turns or grows with some taps covers another part of the screen after each. The buttons wait for the next one
// where they are, until the thing moves or is seen from elsewhere.
Rect EditBar::Around(const Rect& thing) {
    const Node& camera = engine::Camera::Main()->ThisNode();
    const View view{m_mbuild, m_mbuild->modelpos(), camera.Position(), camera.Forward()};
    if (isUsed_ && view.IsLike(view_))
        return around_;
    isUsed_ = false;
    view_ = view;
    return around_ = thing;
}

std::optional<Rect> EditBar::Seen() const {
    auto camera = engine::Camera::Main();
    if (!camera || !m_mbuild)
        return {};
    engine::Box bounds = m_mbuild->GetCenterBound(), seen;
    for (int corner = 0; corner < 8; ++corner) {
        // The three bits of corner choose low or high on each axis: corner 5 takes low x, high y
        // and low z.
        Vector3 pixel = camera->WorldToScreen({corner & 1 ? bounds.low.x : bounds.high.x,
                                               corner & 2 ? bounds.low.y : bounds.high.y,
                                               corner & 4 ? bounds.low.z : bounds.high.z});
        // Points behind the camera have no usable place on the screen, so the outline is made of
        // the corners in front.
        if (pixel.z > 0)
            seen.Add(Vector3(engine::Canvas::ToLocal(*ThisNode().Parent(), Vector2(pixel))));
    }
    if (seen.IsEmpty())
        return {};
    return Rect::FromCorners(Vector2(seen.low), Vector2(seen.high));
}

void EditBar::Arrange(const Rect& thing) { Put(*ThisNode().Child(0), thing, {0, -1}); }

void EditBar::Put(Node& part, const Rect& thing, Vector2 side, float left, float right) {
    constexpr float gap = 24;
    Rect room = ThisNode().Parent()->Rectangle().Area();
    Vector2 half = part.Rectangle().Size() / 2;
    // From centre to centre: a thing 100 high and a part 60 high give 50 + 30 + 24 = 104.
    Vector2 away = thing.Size() / 2 + half + Vector2{gap, gap};
    Vector2 place = thing.Centre() + Vector2{side.x * away.x, side.y * away.y};
    // With the thing's centre at 0, that part would reach down to -134. If the room ends at -120,
    // it goes above, to 104.
    if (place.y - half.y < room.y && side.y < 0) // no room below the thing
        place.y = thing.Centre().y + away.y;
    // In a room too small for the part, low exceeds high and high wins; std::clamp would be
    // undefined there.
    auto keep = [](float at, float low, float high) { return std::min(std::max(at, low), high); };
    place.x = keep(place.x, room.x + left + half.x, room.Right() - right - half.x);
    place.y = keep(place.y, room.y + half.y, room.Top() - half.y);
    // The place is in the space of the bar's parent, but the part is a child of the bar.
    part.SetLocalPosition(Vector3(place) - ThisNode().LocalPosition());
}
