// Where a placed object goes while it is edited.
#include "building/BuildObject.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "player/PlayerController.h"
#include "proto/records/ItemData.h"
#include "scene/ColliderMain.h"
#include "scene/document/ElementData.h"
#include "util/UtilTool.h"

using engine::Physics;
using engine::Triggers;

using engine::Camera;

void BuildObject::Moved() {
    Watcher::Dispatch(MoxEventType::RefreshBuildTransform, Ref<Node>(&ThisNode()));
}

engine::Box BuildObject::GetCenterBound() const {
    engine::Box bounds;
    // The pivot is in the box from the start, so an object with no running renderer gets a box
    // without size at its own place.
    bounds.Add(modelpos());
    for (const auto& renderer : Surfaces())
        if (renderer->IsRunning())
            bounds.Add(renderer->Bounds());
    return bounds;
}

// A `meshpoint` child says where the foot is; without one it is the middle of the underside of the
// box. Callers subtract this from a hit: with the underside 0.4 below the pivot, a hit at height 2
// puts the pivot at 2.4.
Vector3 BuildObject::CentreOffset() const {
    if (auto foot = ThisNode().Find("meshpoint"))
        return foot->Position() - modelpos();
    engine::Box bounds = GetCenterBound();
    Vector3 centre = bounds.Centre();
    return Vector3(centre.x, bounds.low.y, centre.z) - modelpos();
}

// -- Placing it ------------------------------------------------------------------------------------------------------

void BuildObject::InitPlace(Vector3 position, Vector3 angles, Vector3 scale) {
    float height = position.y;
    auto player = OwnPlayer();
    if (player && player->ThisNode().IsActive())
        height = player->ThisNode().Position().y;
    // Measured against the given position, not the present one, so the node has to stand at
    // `position` before the call, as it does in CopyBuild.
    if (auto bottom = ThisNode().Find("bottom"))
        height -= position.y - bottom->Position().y;
    UtilTool::SetColliderEnabled(this, false); // or a carpet would lie on itself
    constexpr float above = 0.25f;             // it may stand on the floor already
    // From a height of 1 the ray runs from 1.25 down to -1. If it meets nothing, the height found
    // above stays.
    if (auto hit =
            Physics::CastRay({position.x, height + above, position.z}, Vector3::Down, 2 + above))
        height = hit->point.y;
    ThisNode().SetPosition({position.x, height, position.z});
    ThisNode().SetAngles(angles);
    ThisNode().SetLocalScale(scale);
    SetPosAbs();
    GetModel();
}

// Null for walls, floors, things without a catalogue entry and colliders that belong to no
// BuildObject. The callers take null to mean the place itself.
static Ref<BuildObject> ThingOf(const Ref<engine::Collider>& collider) { // no part of the place
    auto build = ColliderMain::GetMGobj(collider).As<BuildObject>();
    const auto entry = build ? build->mbuildata->elementData : nullptr;
    return entry && !entry->iswall() && !entry->isfloor() ? build : nullptr;
}

// The box follows the axes of the world, so a top of 2 by 1 turned by 45 degrees would measure
// about 2.1 by 2.1. The turn is taken off to measure and then put back.
Vector3 BuildObject::OwnSize() {
    const Quaternion turn = ThisNode().Rotation();
    ThisNode().SetRotation({});
    const Vector3 size = GetCenterBound().Size();
    ThisNode().SetRotation(turn);
    return size;
}

// A carpet of 2 by 1.5 and 0.1 high is flat, as 0.8 is less than 1.5; at 0.2 it is not. The box is
// taken as the thing is turned now, so a board on its edge isn't flat.
bool BuildObject::IsFlat() const {
    constexpr float wide = 8;
    const Vector3 size = GetCenterBound().Size();
    return size.y * wide < std::min(size.x, size.z);
}

constexpr float Touch = 0.2f, Farthest = 5;

// How high that is on which it stands: a table carries a lamp, and a carpet the table. None for what hangs.
static std::optional<float> FloorBelow(BuildObject& build, Vector3 size) {
    constexpr float small = Touch * 3;
    const bool isFlat = build.IsFlat();
    // The place carries whatever stands on it, a carpet carries what isn't flat, and other things
    // carry what is lower than 0.6 and narrower than they are both ways. So a table keeps a small
    // lamp, but not a chair that is 0.9 high.
    auto carries = [&](const engine::PhysicsHit& hit) {
        const auto thing = ThingOf(hit.collider);
        const Vector3 top = thing ? thing->GetCenterBound().Size() : size;
        return !thing || (thing->IsFlat() && !isFlat) ||
               (size.y < small && size.x < top.x && size.z < top.z);
    };
    auto below = Physics::CastRayAll(build.modelpos() + Vector3::Up * Touch, Vector3::Down,
                                     Farthest, Physics::RayLayers, Triggers::Skip);
    std::erase_if(below, [&](const auto& hit) { return ThingOf(hit.collider) == &build; });
    // The ray starts 0.2 above the pivot, so a hit 0.4 away lies 0.2 below it; from there on the
    // thing counts as hanging. Both this and the search below need the nearest hit to come first.
    if (below.empty() || below.front().distance >= Touch * 2)
        return {};
    const auto ground = std::ranges::find_if(below, carries);
    return ground == below.end() ? std::nullopt : std::optional(ground->point.y);
}

// Otherwise a second tap on the same thing would put one into the other, or, seen from above, onto the other.
void BuildObject::StandAside() {
    const auto& entry = mbuildata->elementData;
    if (entry->isfloor())
        return SetMove(Vector3::Up * 0.01f); // over the one that lies there
    if (entry->iswall() || entry->isdoor())
        return;
    const Vector3 size = OwnSize();
    constexpr float roots = 0.25f; // deeper is what hangs, or is held in its middle
    const float lowest = CentreOffset().y;
    // Usually the pivot itself goes to the floor. If the foot is more than 0.25 below the pivot,
    // say 0.5, the thing is raised by that 0.5 as well, so that the foot touches the floor.
    if (const auto floor = FloorBelow(*this, size))
        SetMove(Vector3::Up * (*floor - modelpos().y - (lowest < -roots ? lowest : 0)));

    const bool isFlat = IsFlat();
    const float foot = std::min(Touch, size.y / 2); // the ground may be uneven
    auto half = [](float length) {                  // it would be red where it overlaps more
        constexpr float slack = 0.05f, least = 0.01f;
        return std::max(length / 2 - slack, least);
    };
    // Has to be measured after the move above. A thing 1 high is tested from 0.25 to 0.95 above
    // its underside: the lowest 0.2 is left out, then 0.05 at both ends.
    const Vector3 centre = GetCenterBound().Centre() + Vector3::Up * (foot / 2),
                  room{half(size.x), half(size.y - foot), half(size.z)};
    // What it would overlap if it were moved by `way`. A flat thing and one that isn't may
    // overlap; walls and floors stay in the list, as ThingOf gives null for them.
    auto there = [&](Vector3 way) {
        auto met = Physics::FindInBox(centre + way, room, ThisNode().Rotation(), Physics::RayLayers,
                                      Triggers::Skip);
        std::erase_if(met, [&](const auto& collider) {
            const auto thing = ThingOf(collider);
            return thing == this || (thing && thing->IsFlat() != isFlat);
        });
        return met;
    };
    // Keeps it from jumping through a thin wall into the next room. Furniture on the way doesn't
    // count.
    auto isBehindWall = [&](Vector3 way) {
        return std::ranges::any_of(Physics::CastRayAll(centre, way.Normalised(), way.Length(),
                                                       Physics::RayLayers, Triggers::Skip),
                                   [](const auto& hit) { return !ThingOf(hit.collider); });
    };
    // It steps aside for other things only. If it overlaps nothing, or just the place, it stays.
    if (std::ranges::all_of(there({}), std::logical_not(), &ThingOf)) // on a slope, say
        return;
    const Vector3 right = Camera::Main()->ThisNode().Right();
    // Sideways as the camera sees it, but along an axis of the world: a right of (0.8, 0, -0.6)
    // becomes (1, 0, 0).
    const Vector3 side = std::abs(right.x) > std::abs(right.z)
                             ? Vector3(std::copysign(1.0f, right.x), 0, 0)
                             : Vector3(0, 0, std::copysign(1.0f, right.z));
    constexpr float step = 0.25f;
    // Tries 0.25, 0.5 and so on up to 5, both ways at each distance, first sideways over the whole
    // range and then along the other axis. The first free spot is taken; if there is none, it
    // stays where it is.
    for (Vector3 line : {side, Vector3(side.z, 0, side.x)}) // screens are wide
        for (float away = step; away <= Farthest; away += step)
            for (Vector3 way : {line * away, line * -away})
                if (there(way).empty() && !isBehindWall(way))
                    return SetMove(way);
}

void BuildObject::SetPosAbs() {
    Vector3 place = modelpos();
    place.x = UtilTool::GetFloat2342(place.x);
    place.z = UtilTool::GetFloat2342(place.z);
    // Close to zero the height is kept, so that a small lift, like the 0.01 that StandAside gives
    // a floor, isn't rounded away.
    if (std::abs(place.y) > 0.25f)
        place.y = UtilTool::GetFloat2342(place.y);
    ThisNode().SetPosition(place);
    Moved();
}

void BuildObject::PlaceCheck(Vector2 pixel) {
    auto camera = Camera::Main();
    if (Hit hit = camera ? Physics::CastRay(camera->ScreenToRay(pixel)) : std::nullopt)
        ThisNode().SetPosition(hit->point - CentreOffset());
}

void BuildObject::Adsorbent(const engine::PhysicsHit& hit) {
    ThisNode().SetPosition(hit.point - CentreOffset());
    SetPosAbs();
}

void BuildObject::LeanOn(const engine::PhysicsHit& wall) {
    BuildObject::Adsorbent(wall);
    // Only the level part of the normal counts. A floor's (0, 1, 0) leaves no length, and the
    // thing keeps its turn.
    Vector3 away{wall.normal.x, 0, wall.normal.z};
    if (ColliderMain::GetMGobj(wall.collider) && away.Length() > 0.1f)
        RotTo(away);
}

// -- Moving it -------------------------------------------------------------------------------------------------------

void BuildObject::MoveBuild(Vector2 pixel, bool movey, bool tile) {
    auto camera = Camera::Main();
    if (!camera)
        return;
    engine::Ray view = camera->ScreenToRay(pixel);
    Hit under = tile && !movey
                    ? Physics::CastRay(view, Physics::Endless, Physics::RayLayers, Triggers::Skip)
                    : std::nullopt;
    if (under)
        return Adsorbent(*under);
    movey ? MoveUpAndDown(view) : MoveOverGround(view);
}

// To where it is seen as high on the screen. Below the ground it only goes where there is nothing.
void BuildObject::MoveUpAndDown(const engine::Ray& view) {
    Vector3 row = Vector3::Cross(view.direction, Camera::Main()->ThisNode().Right());
    if (std::abs(row.y) < 0.1f) // it is seen from above
        return;
    Vector3 place = modelpos(), way = place - view.origin;
    // `row` is the normal of the plane that holds the view ray and the camera's right, and this is
    // the height at which the thing, keeping x and z, lies in that plane. With the eye at height
    // 2, a ray that falls 0.1 for each 1 ahead and the thing 5 ahead, it is 1.5.
    place.y = view.origin.y - (row.x * way.x + row.z * way.z) / row.y;
    if (place.y < 0) {
        engine::Box bounds = GetCenterBound();
        Vector3 from{bounds.Centre().x, bounds.low.y + 0.25f, bounds.Centre().z};
        if (Physics::CastRay(from, Vector3::Down, Physics::Endless, Physics::RayLayers,
                             Triggers::Skip))
            return;
    }
    ThisNode().SetPosition(place);
    Moved();
}

// At its height. Towards the horizon it would soon be out of reach.
void BuildObject::MoveOverGround(const engine::Ray& view) {
    constexpr float farthest = 100;
    float away = (modelpos().y - view.origin.y) / view.direction.y;
    // Written as a negation so that NaN is turned away too: a level ray divides by zero, which
    // gives infinity or NaN. A negative distance means that its height is met behind the eye.
    if (!(away > 0 && away < farthest))
        return;
    Vector3 place = view.At(away);
    ThisNode().SetPosition({place.x, modelpos().y, place.z});
    Moved();
}

// Measured from the foot, not from the pivot. A foot that is sunk into the ground gives a negative
// value, and then OnBuildToBottom lifts the thing.
float BuildObject::HeightAbove() const {
    const Hit hit = Physics::CastRay(GetCenterBound().Centre(), Vector3::Down, Physics::Endless,
                                     Physics::RayLayers, Triggers::Skip);
    return hit ? modelpos().y + CentreOffset().y - hit->point.y : 0;
}

void BuildObject::OnBuildToBottom(const Ref<BuildObject>& build) {
    if (build == this)
        SetMove(Vector3::Down * HeightAbove());
}

void BuildObject::SetMove(Vector3 offset) {
    ThisNode().SetPosition(modelpos() + offset);
    Moved();
}

void BuildObject::DragMoveBuild(Vector2 pixel) {
    auto camera = Camera::Main();
    if (!camera)
        return;
    ThisNode().SetPosition(camera->ScreenToWorld(
        {pixel.x, std::max(pixel.y, 0.f), camera->WorldToScreen(modelpos()).z}));
}

// -- Turning and scaling it --------------------------------------------------------------------------------------------

void BuildObject::Turn(int axis, float degrees) {
    Vector3 about = axis == 0 ? Vector3::Right : axis == 1 ? Vector3::Up : Vector3::Forward;
    // Multiplied from the left, this turns about the world's axis; from the right it would be the
    // object's own, already turned one.
    ThisNode().SetRotation(Quaternion::FromAxis(about, degrees) * ThisNode().Rotation());
    Moved();
}

void BuildObject::ScaleBy(float factor) {
    ThisNode().SetLocalScale(ThisNode().LocalScale() * factor);
    Moved();
}

// In a frame of 0.02 seconds this is 2 degrees. Scaling up multiplies by 1.02 in such a frame and
// down by 0.98, so one of each leaves 0.9996.
void BuildObject::LeftLerpRot(int axis) { Turn(axis, 100 * Clock::FrameTime()); }
void BuildObject::RightLerpRot(int axis) { Turn(axis, -100 * Clock::FrameTime()); }
void BuildObject::UpLerpScale() { ScaleBy(1 + Clock::FrameTime()); }
void BuildObject::DownLerpScale() { ScaleBy(1 - Clock::FrameTime()); }

// -- Undoing and doing again ---------------------------------------------------------------------------------------------

void BuildObject::Show(bool show) {
    // It is hidden and not destroyed, so that a later step can bring it back.
    // BuildingManager::getusematerials skips it by this flag.
    isTakenAway = !show;
    HideModel(!show);
    UtilTool::SetColliderEnabled(this, show);
    if (!show)
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
    Watcher::Dispatch(MoxEventType::RefreshDecorateList);
}

void BuildObject::Revoke(StepType type, const Any& data) {
    // These two hold no value and are each other's opposite. The other steps come with the value
    // to be set, so undoing them is Recovery with the earlier one.
    if (type == StepType::delete_ || type == StepType::copy)
        Show(type == StepType::delete_);
    else
        return Recovery(type, data);
    Moved();
}

void BuildObject::Recovery(StepType type, const Any& data) {
    switch (type) {
    case StepType::move: ThisNode().SetPosition(data.As<Vector3>()); break;
    case StepType::rot: ThisNode().SetAngles(data.As<Vector3>()); break;
    case StepType::sca: ThisNode().SetLocalScale(data.As<Vector3>()); break;
    case StepType::delete_: Show(false); break;
    case StepType::copy: Show(true); break;
    case StepType::look: return data.As<Callback<>>()();
    }
    Moved();
}

// -- The camera ----------------------------------------------------------------------------------------------------------

Vector3 BuildObject::FocusOn(engine::Camera& camera) const {
    engine::Box bounds = GetCenterBound();
    Vector3 centre = bounds.Centre();
    float radius = bounds.Size().Length() / 2;
    constexpr float Degrees = 180 / std::numbers::pi_v<float>;
    float half = camera.fieldOfView / 2 / Degrees;
    // On an upright screen the width is what limits the view. With a field of view of 60 degrees
    // and an aspect of 0.5, half the angle is 30 upwards but about 16 sideways, so a radius of 1
    // needs a distance of about 3.6.
    float narrow = std::min(half, std::atan(std::tan(half) * camera.Aspect()));
    float away = radius / std::sin(narrow);
    Node& node = camera.ThisNode();
    node.SetLocalPosition({centre.x, centre.y, centre.z - away});
    if (camera.projection == engine::Projection::Orthographic)
        camera.size = radius * 3.5f;
    node.LookAt(centre);
    return {node.LocalPosition().x, node.LocalPosition().y, away};
}
