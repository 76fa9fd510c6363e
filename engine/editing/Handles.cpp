/*
 * Shows the handles of the current tool at the target and turns a finger's pull into moves, turns
 * and sizes for it. Begin picks the part nearest to the touched pixel and records the pull, Drag
 * works out the whole change since then from that record, and End closes it and tells listeners.
 * While a pull runs, its tool, axis and turn come from the record, so a new tool or a turning
 * target doesn't disturb it. Begin, SetTarget and Disabled first end a pull that is still open.
 */
#include "engine/editing/Handles.h"

#include "engine/base/Type.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/editing/Editor.h"

namespace engine {

DESCRIBE(Handles, Behaviour, FIELDS(size, camera, move_, rotate_, scale_))

// On a screen whose shorter side has 1080 pixels.
constexpr float Length = 225, Thumb = 64, DoubleSize = 220;

// Turns lengths given for the 1080 screen into pixels: 720 by 1280 gives 0.667, so a thumb of 64
// becomes about 43.
static float Unit(const Camera& camera) {
    Vector2 size = camera.PixelSize();
    return std::min(size.x, size.y) / 1080;
}

static void PutOnLayer(Node& node, int layer) {
    node.SetLayer(layer);
    for (const auto& renderer : node.GetAll<Renderer>())
        renderer->SetCastsShadows(false);
    for (Node* child : node.Children())
        PutOnLayer(*child, layer);
}

void Handles::Created() { PutOnLayer(ThisNode(), ThisNode().Layer()); }

void Handles::FirstRun() {
    if (auto editor = Editor::Inst())
        editor->steps.begins.Add({this, &Handles::End});
}

void Handles::Disabled() { End(); }

void Handles::SetTarget(HandleTarget* target) {
    if (target == target_)
        return;
    // While target_ is still the one that got Begin, as End goes to Target().
    End();
    target_ = target;
}

EditTool Handles::Tool() const {
    if (pull_)
        return pull_->tool;
    auto editor = Editor::Inst();
    return editor ? editor->Tool() : EditTool::View;
}

Ref<Node> Handles::Shown() const {
    switch (Tool()) {
    case EditTool::Move: return move_;
    case EditTool::Rotate: return rotate_;
    case EditTool::Scale: return scale_;
    case EditTool::View: break;
    }
    return {};
}

// -- How they stand --------------------------------------------------------------------------------

void Handles::LateFrame() { Stand(); }

void Handles::Stand() {
    const bool isThere = camera && Target().IsThere();
    auto shown = isThere ? Shown() : Ref<Node>();
    Vector3 place, seen;
    if (shown) {
        // While something turns or grows the handles stay, as its middle would wander.
        place = pull_ && Tool() != EditTool::Move ? pull_->place : Target().Place();
        seen = camera->WorldToScreen(place);
        if (seen.z <= camera->nearest)
            shown = {};
    }
    for (const auto& handles : {move_, rotate_, scale_})
        if (handles)
            handles->SetActive(handles == shown);
    if (!shown)
        return;
    // How much of the world one pixel covers at the depth of the handles. Times Length, this makes
    // a 1 m handle 225 pixels long on the 1080 screen, near or far.
    const float pixel =
        (camera->ScreenToWorld(seen + Vector3::Right) - camera->ScreenToWorld(seen)).Length();
    ThisNode().SetPosition(place);
    ThisNode().SetRotation(pull_ ? pull_->turn : Target().Turn());
    ThisNode().SetLocalScale(Vector3::One * (pixel * Length * Unit(*camera) * size));
    // After the node has been turned, since IsUseful reads its axes. During a pull only the held
    // part stays.
    for (Part part : {Part::X, Part::Y, Part::Z, Part::All})
        if (auto handle = shown->FindDeep(NameOf(part)))
            handle->SetActive(pull_ ? pull_->part == part : IsUseful(part));
}

std::string_view Handles::NameOf(Part part) {
    static constexpr std::string_view names[] = {"X", "Y", "Z", "All"};
    return names[int(part)];
}

Vector3 Handles::AxisOf(Part part) const {
    const Node& node = ThisNode();
    return part == Part::X ? node.Right() : part == Part::Y ? node.Up() : node.Forward();
}

// An arrow that points at who looks can't be pulled anywhere.
bool Handles::IsUseful(Part part) const {
    if (part == Part::All || Tool() == EditTool::Rotate)
        return true;
    Vector3 view = (ThisNode().Position() - camera->ThisNode().Position()).Normalised();
    // 0.96 is the cosine of about 16 degrees; an arrow within that angle of the view is hidden.
    return std::abs(Vector3::Dot(view, AxisOf(part))) < 0.96f;
}

// -- Touching them -----------------------------------------------------------------------------------

std::vector<Vector3> Handles::LineOf(Part part) const {
    const Vector3 place = ThisNode().Position();
    const float length = ThisNode().LocalScale().x;
    if (part == Part::All)
        return {place};
    const Vector3 axis = AxisOf(part);
    if (Tool() != EditTool::Rotate)
        return {place + axis * (length * 0.35f), place + axis * length};
    std::vector<Vector3> ring;
    // A radius has to stand across the ring's own axis, so X takes Y and the others take X. 0 and
    // 360 degrees give the same point, which closes the ring.
    const Vector3 side = AxisOf(part == Part::X ? Part::Y : Part::X) * length;
    for (int degrees = 0; degrees <= 360; degrees += 10)
        ring.push_back(place + Quaternion::FromAxis(axis, float(degrees)) * side);
    return ring;
}

// Where the line comes nearest to the pixel, and how near.
std::pair<float, Vector3> Handles::Nearest(Part part, Vector2 pixel) const {
    std::pair<float, Vector3> nearest{1e9f, {}};
    const auto line = LineOf(part);
    for (std::size_t i = 0; i < line.size(); ++i) {
        // The last point is paired with itself, so the single point of All works too; the floor of
        // 1 below then avoids a division by zero.
        const Vector3 from = line[i], to = line[std::min(i + 1, line.size() - 1)];
        const Vector2 a(camera->WorldToScreen(from)), b(camera->WorldToScreen(to));
        const Vector2 way = b - a;
        // For a line from (100, 100) to (200, 100) and a pixel at (150, 130), along is 0.5 and the
        // distance 30.
        const float along = std::clamp(
            Vector2::Dot(pixel - a, way) / std::max(way.LengthSquared(), 1.0f), 0.f, 1.f);
        const float distance = Vector2::Distance(pixel, a + way * along);
        if (distance < nearest.first)
            nearest = {distance, Vector3::Lerp(from, to, along)};
    }
    return nearest;
}

bool Handles::Begin(Vector2 pixel) {
    End();
    Stand(); // the view may have moved since
    auto shown = IsRunning() ? Shown() : Ref<Node>();
    if (!shown || !shown->IsActive())
        return false;
    float nearest = Thumb * Unit(*camera);
    // Each hit narrows the reach, so the nearest part wins; on a tie the earlier one stays, and
    // All comes first.
    for (Part part : {Part::All, Part::X, Part::Y, Part::Z}) {
        auto handle = shown->FindDeep(NameOf(part));
        if (!handle || !handle->IsActive())
            continue;
        auto [distance, touched] = Nearest(part, pixel);
        if (distance >= nearest)
            continue;
        nearest = distance;
        pull_ = Pull{Tool(), part,   ThisNode().Position(), AxisOf(part), ThisNode().Rotation(),
                     pixel,  touched};
    }
    if (!pull_)
        return false;
    if (pull_->tool == EditTool::Move && pull_->part == Part::All) {
        // Along the ground, unless one looks along it.
        const Vector3 forward = camera->ThisNode().Forward();
        // A view tilted by more than about 14 degrees moves things on the level plane, a flatter
        // one on a plane that faces the camera.
        pull_->axis = std::abs(forward.y) > 0.25f ? Vector3::Up : forward;
    }
    // The start becomes the point that PointAt finds for this pixel, so a Drag at the same pixel
    // moves nothing. This needs the final axis from above. Rotate keeps the point on the ring,
    // from which TurnTo measures.
    if (pull_->tool != EditTool::Rotate)
        pull_->from = PointAt(pixel).value_or(pull_->from);
    Target().Begin();
    return true;
}

void Handles::Drag(Vector2 pixel) {
    if (!pull_ || !camera || !Target().IsThere())
        return;
    pull_->moved = true;
    if (pull_->tool == EditTool::Rotate)
        Target().Rotate(TurnTo(pixel));
    else if (pull_->tool == EditTool::Scale)
        Target().Scale(SizeAt(pixel));
    else if (auto point = PointAt(pixel))
        Target().Move(*point - pull_->from);
}

void Handles::End() {
    if (!pull_)
        return;
    // Emptied first, so that an End called from within Target().End() finds no pull and returns.
    const Pull pull = *std::exchange(pull_, {});
    Target().End();
    if (!pull.moved)
        return;
    static const std::vector<Ref<Node>> none;
    const auto& dropped = pull.tool == EditTool::Move     ? positionDropped
                          : pull.tool == EditTool::Rotate ? rotationDropped
                                                          : scaleDropped;
    dropped(target_ ? none : things_.Pulled());
}

// -- What a pull comes to ------------------------------------------------------------------------------

std::optional<Vector3> Handles::PointAt(Vector2 pixel) const {
    const Ray ray = camera->ScreenToRay(pixel);
    const Vector3 way = pull_->place - ray.origin;
    const float along = Vector3::Dot(pull_->axis, ray.direction);
    const float farthest = way.Length() * 10; // beyond, a hair's breadth would be miles
    float distance;                           // along the ray
    Vector3 point;
    if (pull_->part == Part::All) {
        distance = Vector3::Dot(way, pull_->axis) / (along == 0 ? 1e-6f : along);
        point = ray.At(distance);
    } else { // where the axis comes nearest to the ray
        const float ahead = Vector3::Dot(way, ray.direction);
        // With the axis along X through the origin and a ray from (3, 0, -10) along Z, ahead is
        // 10, along 0 and up 3, which gives the point (3, 0, 0).
        const float up =
            (along * ahead - Vector3::Dot(way, pull_->axis)) / std::max(1 - along * along, 1e-6f);
        distance = ahead + along * up;
        point = pull_->place + pull_->axis * up;
    }
    // Points behind the eye, or over ten times as far as the handles, count as none.
    return distance > 0 && distance < farthest ? std::optional(point) : std::nullopt;
}

// The finger follows the ring; one that is seen from its side is pulled along there.
Quaternion Handles::TurnTo(Vector2 pixel) const {
    const Vector3 axis = pull_->axis, out = pull_->from - pull_->place;
    const Ray ray = camera->ScreenToRay(pixel);
    const float facing = Vector3::Dot(ray.direction, axis);
    const Vector3 view = (pull_->place - camera->ThisNode().Position()).Normalised();
    float angle;
    // Above 0.3 the ring is open enough to meet the ray with its plane; the angle runs from the
    // touched point to the present one, with its sign taken from the axis.
    if (std::abs(Vector3::Dot(view, axis)) > 0.3f) {
        const float distance = Vector3::Dot(pull_->place - ray.origin, axis) /
                               (std::abs(facing) < 1e-3f ? std::copysign(1e-3f, facing) : facing);
        const Vector3 now = ray.At(distance) - pull_->place;
        angle = std::atan2(Vector3::Dot(axis, Vector3::Cross(out, now)), Vector3::Dot(out, now));
    } else {
        const Vector3 aside = Vector3::Cross(axis, out);
        // On the screen this spans two radii, so a pull by one radius turns by 1 radian: 225
        // pixels along a way of 450 give 2 * 225 * 450 / (450 * 450) = 1, about 57 degrees.
        const Vector2 way(camera->WorldToScreen(pull_->from + aside) -
                          camera->WorldToScreen(pull_->from - aside));
        angle = 2 * Vector2::Dot(pixel - pull_->pixel, way) / std::max(way.LengthSquared(), 1.0f);
    }
    return Quaternion::FromAxis(axis, angle * RadiansToDegrees);
}

Vector3 Handles::SizeAt(Vector2 pixel) const {
    constexpr float smallest = 0.05f, largest = 20;
    if (pull_->part == Part::All) { // up or to the right is larger
        const Vector2 way = pixel - pull_->pixel;
        // 220 pixels on the 1080 screen double the size, and 220 back halve it.
        const float times = std::exp2((way.x + way.y) / (DoubleSize * Unit(*camera)));
        return Vector3::One * std::clamp(times, smallest, largest);
    }
    const float from = Vector3::Dot(pull_->from - pull_->place, pull_->axis);
    // Without a point the start is taken, which leaves the size as it was at Begin. A start 2 m
    // out that is pulled to 3 m gives 1.5.
    const Vector3 point = PointAt(pixel).value_or(pull_->from);
    const float times = std::clamp(
        Vector3::Dot(point - pull_->place, pull_->axis) / std::max(from, 1e-6f), smallest, largest);
    return {pull_->part == Part::X ? times : 1, pull_->part == Part::Y ? times : 1,
            pull_->part == Part::Z ? times : 1};
}

} // namespace engine
