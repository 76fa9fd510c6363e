/*
 * Reads from YAML which node is which bone, looks these nodes up in a model and turns spine,
 * chest, neck, head and eyes towards a point. A Skeleton holds the names and two directions; a
 * Figure copies the directions and finds the bones below a top node. LookAt then works on those
 * nodes alone and keeps nothing between calls.
 */
#include "engine/animation/Figure.h"

#include "engine/base/Type.h"
#include "engine/data/Yaml.h"

namespace engine {

DESCRIBE(Skeleton, Object, FIELDS(bones, face, gaze))

Result<Ref<Object>> Skeleton::Load(const std::string& name, const ContentFile& file) {
    auto text = file.Read();
    auto yaml = text ? Yaml::Parse(*text, name + ".yaml") : Failure(text.error());
    if (!yaml)
        return Failure(yaml.error());
    auto skeleton = Create<Skeleton>();
    for (const Yaml::Member& member : yaml->Members()) {
        auto [value, place] = FindField(*skeleton, member.key);
        if (value && value->Read(place, member.value.ToJson()))
            continue;
        // A key that is no field, or a value its field can't read, fails the whole file, so the
        // half-filled object goes first.
        DestroyNow(skeleton);
        return Failure(member.value.Place() + ": \"" + member.key + "\" is none of its values");
    }
    return skeleton;
}

Figure::Figure(const Node& top, const Ref<Skeleton>& skeleton) {
    if (!skeleton)
        return;
    face = skeleton->face;
    gaze = skeleton->gaze;
    for (const auto& [bone, name] : skeleton->bones)
        (*this)[bone] = top.FindDeep(name);
}

std::vector<Ref<Node>> Figure::All() const {
    std::vector<Ref<Node>> all;
    std::ranges::copy_if(bones_, std::back_inserter(all), [](const auto& bone) { return !!bone; });
    return all;
}

namespace {

// From one direction to another without tilting.
Quaternion Turn(Vector3 from, Vector3 to, Vector3 up) {
    return Quaternion::LookAlong(to, up) * Quaternion::LookAlong(from, up).Inverse();
}

} // namespace

void Figure::LookAt(Vector3 target, Vector3 ahead, Vector3 up, const Look& look) const {
    const Ref<Node>& head = (*this)[HumanBone::Head];
    if (!head || look.weight <= 0)
        return;
    // What lies too far behind is looked at as far as the neck turns.
    auto limited = [&](Vector3 from) {
        // The way to the target is cut to 180 * (1 - limit) degrees from `ahead`: with a limit of
        // 0.5, a target at 120 degrees is looked at as if it stood at 90.
        Quaternion turn = Turn(ahead, (target - from).Normalised(), up);
        return Quaternion::RotateTowards({}, turn, 180 * (1 - look.limit)) * ahead;
    };
    auto turn = [&](HumanBone bone, Vector3 out, const Node& eye, float share, float most) {
        Node* node = (*this)[bone].Get();
        if (!node || share <= 0)
            return;
        // Measured anew for each bone from where the face or eye points now, so that a bone shares
        // only in what those before it left.
        Quaternion way = Turn(eye.Rotation() * out, limited(eye.Position()), up);
        way = Quaternion::RotateTowards({}, way, most);
        node->SetRotation(Quaternion::Slerp({}, way, look.weight * share) * node->Rotation());
    };
    // From the trunk outwards, as a bone carries along what hangs below it. With weight 1 and body
    // 0.4, the spine goes 0.2 of the way and the chest 0.2 of the rest.
    turn(HumanBone::Spine, face, *head, look.body / 2, 90);
    turn(HumanBone::Chest, face, *head, look.body / 2, 90);
    turn(HumanBone::Neck, face, *head, look.head / 3, 180);
    turn(HumanBone::Head, face, *head, look.head, 180);
    for (HumanBone eye : {HumanBone::LeftEye, HumanBone::RightEye})
        if ((*this)[eye])
            turn(eye, gaze, *(*this)[eye], look.eyes, 25);
}

} // namespace engine
