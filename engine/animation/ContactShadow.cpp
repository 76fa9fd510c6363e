/*
 * Lays a soft dark disc on the ground below each foot and the hips. Created makes a node for each
 * of these bones that the figure has; Enabled and LateFrame then place them through Follow. To
 * save work, a spot keeps the ground it last found and casts a new ray only when Knows rejects
 * that, and a disc that still lies right isn't touched. The mesh and the materials are shared
 * through PerWorld.
 */
#include "engine/animation/ContactShadow.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(ContactShadow, Behaviour)

// Flat, with a radius of 1; fades towards its edge as a blur does.
static Ref<Mesh> MakeDisc() {
    constexpr int Sides = 20, Rings = 5;
    std::vector<Vector3> points{{}};
    std::vector<Colour> colours{Colour::White};
    std::vector<std::uint32_t> triangles;
    for (int ring = 1; ring <= Rings; ++ring)
        for (int side = 0; side < Sides; ++side) {
            float out = float(ring) / Rings, angle = 2 * Pi * float(side) / Sides;
            points.push_back({std::sin(angle) * out, 0, std::cos(angle) * out});
            // Opacity is 1 in the centre, about 0.41 on the third ring (out = 0.6) and 0 at the
            // edge, so no outline shows.
            float open = 1 - out * out;
            colours.push_back(Colour::White.WithAlpha(open * open));
            // Point 0 is the centre, and ring 1 starts at point 1. The remainder closes the ring:
            // side 20 of ring 1 is point 1 again.
            auto at = [&](int ring, int side) {
                return ring == 0 ? 0 : std::uint32_t(1 + (ring - 1) * Sides + side % Sides);
            };
            triangles.insert(triangles.end(),
                             {at(ring - 1, side), at(ring, side), at(ring, side + 1)});
            // At the centre the second triangle would have two corners in the same point.
            if (ring > 1)
                triangles.insert(triangles.end(),
                                 {at(ring - 1, side), at(ring, side + 1), at(ring - 1, side + 1)});
        }
    auto disc = Create<Mesh>("contact shadow");
    disc->SetPoints(std::move(points));
    disc->SetColours(std::move(colours));
    disc->SetTriangles(0, std::move(triangles));
    disc->ComputeNormals();
    return disc;
}

// What is as faint as another one shares its material: a crowd's are drawn at once.
constexpr int Steps = 24;
// Takes steps from 0 to 24, hence one entry more than Steps. The material is made when its step is
// first needed, with an opacity of step / 24.
static const Ref<Material>& DarkAt(int step) {
    constexpr Colour Dark{0.10f, 0.08f, 0.22f, 1};
    static PerWorld<std::array<Ref<Material>, Steps + 1>> known;
    Ref<Material>& material = (*known)[step];
    if (!material) {
        material = Create<Material>("particle");
        material->SetColour("_BaseColor", Dark.WithAlpha(float(step) / Steps));
    }
    return material;
}

void ContactShadow::Created() {
    auto skeleton = FindAsset<Skeleton>("person-bones");
    if (!skeleton)
        throw Error(skeleton.error());
    Figure figure(ThisNode(), *skeleton);
    static PerWorld<Ref<Mesh>> disc;
    if (!*disc)
        *disc = MakeDisc();
    // A bone that the figure lacks simply gets no shadow.
    auto add = [&](HumanBone bone, float radius, float reach, float strength) {
        if (!figure[bone])
            return;
        auto shown = Create<Node>("contact shadow", &ThisNode())->Add<MeshRenderer>();
        shown->SetMesh(*disc);
        shown->SetCastsShadows(false);
        shown->SetTakesShadows(false);
        spots_.push_back({figure[bone], shown, radius, reach, strength});
    };
    add(HumanBone::LeftFoot, 0.27f, 0.45f, 0.9f);
    add(HumanBone::RightFoot, 0.27f, 0.45f, 0.9f);
    add(HumanBone::Hips, 0.6f, 1.4f, 0.8f);
}

void ContactShadow::Enabled() {
    for (Spot& spot : spots_) {
        // Age 0 forces a new ray, since the body may be elsewhere by now, and takes Follow past
        // its early return, so that discs which Disabled hid can show again.
        spot.age = 0;
        Follow(spot);
    }
}

void ContactShadow::LateFrame() {
    for (Spot& spot : spots_)
        Follow(spot);
}

constexpr float Still = 0.005f;

// The ground found last serves while the bone is within the spot's radius of where it was then and
// the body's height has hardly changed. Age is 1 after a ray, so the next comes 20 frames later at
// the latest.
bool ContactShadow::Knows(const Spot& spot, Vector3 bone) const {
    constexpr int Often = 20; // the ground may go away
    return spot.age > 0 && spot.age < Often &&
           Vector3::Distance(bone, spot.seenFrom) < spot.radius &&
           std::abs(ThisNode().Position().y - spot.height) < Still; // on stairs, or in the air
}

void ContactShadow::Follow(Spot& spot) const {
    if (!spot.bone || !spot.shown || !spot.shown->IsEnabled()) // nothing of them is drawn
        return;
    constexpr float Above = 0.25f; // a foot may be a little below the ground
    Vector3 bone = spot.bone->Position();
    // Hangs on the body, and moves with it even while the foot stays.
    Node& node = spot.shown->ThisNode();
    if (!Knows(spot, bone)) {
        spot.seenFrom = bone;
        spot.height = ThisNode().Position().y;
        // Starts above the bone and ends reach + radius below it: for a foot 0.25 + 0.45 + 0.27 =
        // 0.97. The radius is added because the hit also serves while the bone moves that far.
        spot.ground =
            Physics::CastRay(bone + Vector3::Up * Above, Vector3::Down,
                             Above + spot.reach + spot.radius, groundLayers, Triggers::Skip);
        spot.age = 1;
    } else if (++spot.age; Vector3::Distance(bone, spot.place) < Still &&
                           Vector3::Distance(node.Position(), spot.lies) < Still) {
        // The age has gone up before this test, so the ground is looked for again even below a
        // figure that keeps still.
        return;
    }
    spot.place = bone;
    Vector3 below = bone;
    if (spot.ground) {
        Vector3 up = spot.ground->normal, way = bone - spot.ground->point;
        // Goes straight down to the plane through the hit, which therefore also serves beside it.
        // With the normal (0.6, 0.8, 0) and the bone 1 above the point, that is 0.8 / 0.8 = 1. The
        // lower limit keeps steep faces from giving huge distances.
        below.y -= Vector3::Dot(way, up) / std::max(up.y, 0.1f);
    }
    // Hips 0.5 above the ground: 1 - 0.5 / 1.4 = 0.64, times 0.8 and 24 gives step 12. A bone
    // below the ground counts as touching it; one beyond its reach goes negative and is hidden.
    float near = spot.ground ? 1 - std::max(0.0f, bone.y - below.y) / spot.reach : 0;
    int step = int(std::lround(spot.strength * near * Steps));
    node.SetActive(step > 0);
    // A step above 0 needs ground, so it is there to be read. A hidden disc notes where it is,
    // which lets the early return above work for it too.
    spot.lies = step > 0 ? below + spot.ground->normal * 0.03f // rugs have no shape
                         : node.Position();
    if (step <= 0)
        return;
    node.SetPosition(spot.lies);
    node.SetRotation(Quaternion::FromTo(Vector3::Up, spot.ground->normal));
    node.SetLocalScale(Vector3::One * spot.radius);
    spot.shown->SetMaterial(DarkAt(step));
    // Step 1 gives -24 and step 24 gives -1: always below 0, and higher the darker the disc is.
    spot.shown->SetSortingOrder(step - Steps - 1); // below all else that lets light through
}

// The nodes are kept and only hidden, as Created doesn't make them again.
void ContactShadow::Disabled() {
    for (const Spot& spot : spots_)
        if (spot.shown)
            spot.shown->ThisNode().SetActive(false);
}

} // namespace engine
