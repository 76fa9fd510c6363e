/*
 * Turns fingers, taps and scrolling into camera moves round `middle`, pulls at handles and choices
 * in the editor. The first finger down is offered to the handles; if they take it, its drags go to
 * them until it goes up, and otherwise drags pan, orbit or zoom by the number of fingers. Orbit
 * and Zoom work from the camera's present place, so no angle or distance is stored beside it. Taps
 * and the search for a free place both end in Hit, which casts a ray at the meshes below `things`.
 */
#include "engine/editing/SceneView.h"

#include "engine/base/Type.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/editing/MeshRay.h"

namespace engine {

DESCRIBE(SceneView, Behaviour,
         FIELDS(camera, handles, things, drag, middle, nearest, farthest, reach))

// -- Moving the view ---------------------------------------------------------------------------------

float SceneView::Unit() const {
    Vector2 size = camera->PixelSize();
    // Pixels to one unit, where the shorter side of the picture has 1080: a side of 2160 gives 2,
    // and one of 720 gives 1, the least.
    return std::max(1.0f, std::min(size.x, size.y) / 1080);
}

// What is at the depth of the middle stays below the finger.
void SceneView::PanTo(Vector2 pixel) {
    if (!camera)
        return;
    Node& eye = camera->ThisNode();
    const float depth = std::max(camera->nearest, camera->WorldToScreen(middle).z);
    const Vector3 way = camera->ScreenToWorld({panned_.x, panned_.y, depth}) -
                        camera->ScreenToWorld({pixel.x, pixel.y, depth});
    panned_ = pixel;
    Vector3 there = middle + way;
    if (there.Length() > reach)
        there = there.Normalised() * reach;
    // The camera moves by what the limit left of the way, so its distance from `middle` stays.
    // With `reach` 20 and `middle` at x = 19, a way of 3 along x moves both by 1.
    eye.SetPosition(eye.Position() + there - middle);
    middle = there;
}

void SceneView::Orbit(Vector2 way) {
    constexpr float degreesPerUnit = 0.25f, steepest = 88, lowest = -20;
    Node& eye = camera->ThisNode();
    way = way * (degreesPerUnit / Unit());
    const float pitch = std::asin(std::clamp(-eye.Forward().y, -1.f, 1.f)) * RadiansToDegrees;
    // The limits give way to a camera that is already beyond them: at a pitch of 89 the upper one
    // is 89, so the first drag doesn't make it jump. From 80, a drag of 20 degrees upwards ends at
    // 88.
    const float tilt =
        std::clamp(pitch - way.y, std::min(lowest, pitch), std::max(steepest, pitch));
    // Tilting about the camera's own right and turning about the world's up keeps the horizon
    // level.
    const Quaternion turn =
        Quaternion::FromAxis(Vector3::Up, way.x) * Quaternion::FromAxis(eye.Right(), tilt - pitch);
    eye.SetPosition(middle + turn * (eye.Position() - middle));
    eye.SetRotation((turn * eye.Rotation()).Normalised());
}

void SceneView::Zoom(float times) {
    Node& eye = camera->ThisNode();
    const Vector3 out = eye.Position() - middle;
    const float distance = std::max(out.Length(), 1e-3f);
    const float next = std::clamp(distance * times, nearest, farthest);
    eye.SetPosition(middle + out * (next / distance));
}

Vector3 SceneView::PlacementPoint() const {
    constexpr float high = 100, apart = 1.5f, edge = 0.2f; // of the picture, where panels lie
    auto isSeen = [this](Vector3 place) {
        // Without a camera every place counts as seen.
        const Vector3 seen = camera ? camera->WorldToViewport(place) : Vector3{0.5f, 0.5f, 1};
        return seen.z > 0 && std::abs(seen.x - 0.5f) < 0.5f - edge &&
               std::abs(seen.y - 0.5f) < 0.5f - edge;
    };
    // One sees the ground through a ring, where another one would hide in it.
    auto isInRing = [this](Vector3 place) {
        return things &&
               std::ranges::any_of(things->GetAllBelow<MeshRenderer>(), [&](const auto& part) {
                   const Vector3 away = part->Bounds().Centre() - place;
                   return std::hypot(away.x, away.z) < 0.01f;
               });
    };
    for (float radius : {0.f, apart, 2 * apart})
        for (int degrees = 0; degrees < (radius > 0 ? 360 : 1); degrees += 45) {
            const Vector3 there = middle + Quaternion::FromAxis(Vector3::Up, float(degrees)) *
                                               Vector3::Right * radius;
            // A ray from far above finds the top of what stands there: a hit after 98 puts the
            // place at height 2, and no hit puts it on the ground at 0.
            auto [below, distance] = Hit({{there.x, high, there.z}, Vector3::Down});
            const Vector3 place{there.x, below ? high - distance : 0, there.z};
            if (isSeen(place) && (below || !isInRing(place)))
                return place;
        }
    return middle;
}

// -- Choosing ----------------------------------------------------------------------------------------

std::pair<Ref<Node>, float> SceneView::Hit(const Ray& ray) const {
    std::pair<Ref<Node>, float> nearestThing{{}, Box::Far};
    if (!things)
        return nearestThing;
    // The child of `things` is kept, not the part that was hit, so a tap on any part chooses the
    // whole.
    for (Node* thing : things->Children())
        for (const auto& renderer : thing->GetAllBelow<MeshRenderer>())
            if (auto mesh = renderer->GetMesh())
                if (auto hit = CastRay(ray, *mesh, renderer->ThisNode().ToWorld());
                    hit && hit->distance < nearestThing.second)
                    nearestThing = {Ref<Node>(thing), hit->distance};
    return nearestThing;
}

// A finger is wider than many things.
Ref<Node> SceneView::At(Vector2 pixel) const {
    constexpr float around = 24;
    if (!camera)
        return {};
    auto at = [this](Vector2 there) { return Hit(camera->ScreenToRay(there)).first; };
    auto found = at(pixel);
    // Eight points on a circle are tried in turn, and the first that meets a thing wins, not the
    // nearest.
    for (int degrees = 0; !found && degrees < 360; degrees += 45) {
        const float angle = float(degrees) * DegreesToRadians;
        found = at(pixel + Vector2{std::cos(angle), std::sin(angle)} * (around * Unit()));
    }
    return found;
}

void SceneView::OnPointerClick(const PointerEvent& event) {
    auto editor = Editor::Inst();
    if (!editor || pulling_ || wereTwo_ || (taken && taken(event.position)))
        return;
    auto thing = At(event.position);
    // `wasAtHandle_` outlasts `pulling_`, so a tap that began at a handle with nothing behind it
    // doesn't empty the choice.
    if (thing || !wasAtHandle_)
        editor->Select(thing);
}

// -- Fingers -----------------------------------------------------------------------------------------

void SceneView::OnPointerDown(const PointerEvent& event) {
    if (!camera || fingers_.size() == 2 || pulling_)
        return;
    fingers_.push_back({event.pointer, event.position});
    // Stays true when one of the two goes up, so a click from the other isn't taken for a choice.
    wereTwo_ = fingers_.size() == 2;
    if (wereTwo_)
        return;
    wasAtHandle_ = handles && handles->Begin(event.position);
    if (wasAtHandle_)
        pulling_ = event.pointer;
}

void SceneView::OnDrag(const PointerEvent& event) {
    if (pulling_ == event.pointer)
        return handles->Drag(event.position);
    auto finger = std::ranges::find(fingers_, event.pointer, &Finger::pointer);
    if (!camera || pulling_ || finger == fingers_.end())
        return;
    const auto before = fingers_;
    finger->position = event.position;
    if (fingers_.size() == 2) {
        const auto apart = [](const auto& two) {
            return std::max(1.f, Vector2::Distance(two[0].position, two[1].position));
        };
        const auto between = [](const auto& two) {
            return (two[0].position + two[1].position) / 2;
        };
        // Fingers that go from 100 to 200 pixels apart give 0.5, which halves the camera's
        // distance, within its limits.
        Zoom(apart(before) / apart(fingers_));
        BeginPan(between(before));
        PanTo(between(fingers_));
    } else if (drag == ViewDrag::Pan) {
        BeginPan(before[0].position);
        PanTo(event.position);
    } else {
        Orbit(event.position - before[0].position);
    }
}

void SceneView::OnPointerUp(const PointerEvent& event) {
    if (pulling_ == event.pointer) {
        pulling_ = {};
        handles->End();
    }
    std::erase_if(fingers_, [&](const Finger& one) { return one.pointer == event.pointer; });
}

void SceneView::OnScroll(const PointerEvent& event) {
    // Each 4 of scroll halves or doubles the distance: 4 gives 2^-1 = 0.5, and -4 gives 2.
    if (camera)
        Zoom(std::exp2(-event.scroll.y / 4));
}

void SceneView::Disabled() {
    fingers_.clear();
    if (std::exchange(pulling_, {}) && handles)
        handles->End();
}

} // namespace engine
