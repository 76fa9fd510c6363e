/*
 * Turns slider positions and saved values into blend shapes and bone transforms. InitBodyData
 * reads the tables into the avatar's RoleCustomData and notes each bone's resting transform; this
 * must happen first, as shaping computes from those notes. UpdateBody then finds a part by its id
 * and shapes it by blend shapes or by bones, storing the value in the part, where GetSlider reads
 * it back. Reset sends the resting values through the same path.
 */
#include "avatar/body/BodyShaping.h"

#include "avatar/body/CustomRoleController.h"
#include "avatar/body/Slots.h"
#include "avatar/tables/AvatarTables.h"

#include <algorithm>

namespace VantaClient {

// -- The parts ---------------------------------------------------------------------------------------------

static List<std::string> Names(const std::string& text) {
    return text.empty() ? List<std::string>() : List<std::string>(engine::Split(text, ","));
}

// The axes are flags: exactly 1 switches one on, and other numbers leave it off.
static bool HasAxis(Vector3 axes) { return axes.x == 1 || axes.y == 1 || axes.z == 1; }

static Shared<PartData> MakePart(int id, const ShapeRow& row) {
    auto part = Create<PartData>();
    part->id = id;
    part->bones = Names(row.BoneName);
    part->scaleChange = row.ScaleChange;
    part->positionChange = row.PositionChange;
    part->rotationChange = row.RotationChange;
    part->biggerBlendName = row.BiggerBlendName;
    part->smallerBlendName = row.SmallerBlendName;
    part->useBlend = row.IsBlend;
    if (row.IsBlend) {
        part->blendName = Names(row.BlendName);
        if (part->blendName.size() == 1)
            part->floatValue = row.DefaultBlendValue;
        // Two shapes pull opposite ways, so such a part rests at 0.5, where both weigh nothing.
        if (part->blendName.size() == 2) {
            part->floatValue = 0.5f;
            part->blendValue = {0.5f, 0};
        }
        part->maxChangeValue = 1;
        return part;
    }
    // For parts that move or turn the value is an offset, which rests at 0; for those that only
    // scale it is a factor, which rests at 1.
    part->floatValue = HasAxis(row.PositionChange) || HasAxis(row.RotationChange) ? 0 : 1;
    part->minChangeValue = row.ScaleRangeMin;
    part->maxChangeValue = row.ScaleRangeMax;
    return part;
}

static void RememberBone(const Node& bone, RoleCustomData& data) {
    const std::string& name = bone.Name();
    // Several parts may name the same bone. Its entries are made together, so finding the name in
    // this list proves that the others have it too.
    if (data.orginLocalScaleList.contains(name))
        return;
    data.orginLocalScaleList[name] = bone.LocalScale();
    data.orginLocalPositionList[name] = bone.LocalPosition();
    data.orginLocalRotationList[name] = bone.LocalAngles();
    data.orginChangeScaleList[name] = data.ChangedScaleParamsList[name] = Vector3::One;
}

static void RememberBones(const Map<int, Shared<PartData>>& parts, Node& avatar,
                          RoleCustomData& data) {
    for (const auto& [id, part] : parts)
        for (const std::string& name : part->useBlend ? List<std::string>() : part->bones)
            if (auto bone = avatar.FindDeep(name))
                RememberBone(*bone, data);
}

// The bones' present transforms are taken as the resting ones. Called after shaping, it would make
// the shaped figure the new starting point.
void BodyShaping::InitBodyData(CustomRoleController& customRole) {
    auto data = Create<RoleCustomData>();
    for (const auto& row : DataTable<DRCustomBody>::All())
        if (row->IsActive != 0) {
            auto part = data->bodyList[row->Id] = MakePart(row->Id, *row);
            part->keepChild = row->IsKeepChildrenScale;
        }
    for (const auto& row : DataTable<DRCustomFace>::All()) {
        // The BoneName column also tells the kind of row: Sprite rows are left out, Color rows
        // only open an empty entry in colorList, and the others become parts of the face.
        if (row->IsActive == 0 || row->BoneName == "Sprite")
            continue;
        if (row->BoneName == "Color") {
            data->colorList[row->ParentStyple] = {};
            continue;
        }
        data->spriteList.emplace(row->ParentStyple);
        auto part = data->faceList[row->Id] = MakePart(row->Id, *row);
        part->isMirror = row->IsMirror;
    }
    RememberBones(data->bodyList, customRole.ThisNode(), *data);
    RememberBones(data->faceList, customRole.ThisNode(), *data);
    customRole.bodyData = data;
}

// -- Shaping -----------------------------------------------------------------------------------------------

void BodyShaping::UpdateBody(CustomRoleController& customRole, ECustomStyple type, int id, float x,
                             float y, bool isReal) {
    // Without data, or with a type other than these two, `part` stays null and the call ends in
    // the warning.
    const auto& data = customRole.bodyData;
    const Shared<PartData>* part = nullptr;
    if (data && type == ECustomStyple::Body)
        part = data->bodyList.Get(id);
    if (data && type == ECustomStyple::NieLian)
        part = data->faceList.Get(id);
    if (!part)
        return Log::Warning(Format("the avatar has no part {0} to shape", id));
    // `y` counts only for blend shapes and isReal only for bones.
    if ((*part)->useBlend)
        ChangeBlendShape(customRole, **part, x, y, false);
    else
        ChangeBone(customRole, **part, x, isReal);
}

void BodyShaping::ChangeBlendShape(CustomRoleController& customRole, PartData& part, float x,
                                   float y, bool istemple) {
    const std::size_t shapes = part.blendName.size();
    const Vector2 value = shapes == 4 ? Vector2(std::clamp(x, -1.f, 1.f), std::clamp(y, -1.f, 1.f))
                                      : Vector2(std::clamp(x, 0.f, 1.f), 0);
    // A passing change leaves the stored value alone, so GetSlider still gives the user's choice.
    if (!istemple)
        part.blendValue = value;
    // Opposite shapes get weights of opposite sign, and cutting at 0 leaves at most one of a pair
    // at work.
    auto set = [&](std::size_t shape, float weight) {
        customRole.SetBlendShape(part.blendName[shape], std::max(weight, 0.f), istemple);
    };
    switch (shapes) {
    case 4: // up, down, left, right
        set(0, 100 * value.y);
        set(1, -100 * value.y);
        set(2, -100 * value.x);
        set(3, 100 * value.x);
        break;
    case 2: // smaller, bigger
        set(0, 200 * (0.5f - value.x));
        set(1, 200 * (value.x - 0.5f));
        break;
    case 1: set(0, 100 * value.x); break;
    default: break;
    }
}

// The way back from weights, here from 0 to 1, to what ChangeBlendShape takes. "0,0.4" gives 0.5 +
// 0.4 / 2 = 0.7, which sets the weights 0 and 40 there. A number of weights other than 1, 2 or 4
// gives nothing.
std::optional<Vector2> BodyShaping::ReadWeights(const std::string& text) {
    std::vector<float> w;
    for (const std::string& weight : engine::Split(text, ","))
        w.push_back(engine::ToFloat(weight));
    switch (w.size()) {
    case 1: return Vector2{w[0], 0};
    case 2: return Vector2{0.5f + (w[1] - w[0]) / 2, 0}; // smaller, bigger
    case 4: return Vector2{w[3] - w[2], w[0] - w[1]};    // up, down, left, right
    default: return std::nullopt;
    }
}

static constexpr float Vector3::* Axes[] = {&Vector3::x, &Vector3::y, &Vector3::z};

// What a slider means between the part's ends, `rest` in the middle.
static float FromSlider(const PartData& part, float slider, float rest) {
    // The two halves are scaled apart, as the rest needn't lie midway. With ends 0.5 and 2 and
    // rest 1, a slider at 0.25 means 0.75 and one at 0.75 means 1.5.
    return slider < 0.5f ? rest + 2 * (0.5f - slider) * (part.minChangeValue - rest)
                         : rest + 2 * (slider - 0.5f) * (part.maxChangeValue - rest);
}

static Vector3 Divided(Vector3 a, Vector3 b) { return {a.x / b.x, a.y / b.y, a.z / b.z}; }

// Computes from the resting transforms, so repeated calls don't add up. Needs bodyData, which
// UpdateBody has checked.
void BodyShaping::ChangeBone(CustomRoleController& customRole, PartData& part, float value,
                             bool isReal) {
    RoleCustomData& data = *customRole.bodyData;
    const bool scales = HasAxis(part.scaleChange);
    const float most = HasAxis(part.rotationChange) ? 180.f : 1.f; // degrees, or units
    // A slider is spread over the part's range; a saved value is taken as it is, within fixed
    // limits, so a saved scale of 3 becomes 2.
    part.floatValue = !isReal  ? FromSlider(part, value, scales ? 1 : 0)
                      : scales ? std::clamp(value, 0.1f, 2.f) // 0 would hide them for good
                               : std::clamp(value, -most, most);
    constexpr int Shoulders = 44; // its second bone goes the other way
    for (std::size_t i = 0; i < part.bones.size(); ++i) {
        const std::string& name = part.bones[i];
        auto bone = customRole.GetBonePos(name);
        if (!bone || !data.orginLocalScaleList.contains(name))
            continue;
        if (scales) {
            const Vector3 rest = data.orginLocalScaleList[name];
            const Vector3 inherited = data.orginChangeScaleList[name];
            // Starts from the present scale, so that axes this part doesn't change keep theirs.
            Vector3 scale = bone->LocalScale();
            for (auto axis : Axes)
                if (part.scaleChange.*axis == 1)
                    scale.*axis = inherited.*axis * rest.*axis * part.floatValue;
            data.changedScaleList[name] = scale;
            // The bone's own stretch, without its rest and what it makes up for. With rest 1,
            // inherited 0.5 and value 1.5 the scale is 0.75, and 0.75 / 1 / 0.5 gives 1.5 again.
            data.ChangedScaleParamsList[name] = Divided(Divided(scale, rest), inherited);
            // What hangs on it keeps its size. What it inherited itself is made up for there already.
            if (part.keepChild)
                for (Node* child : bone->Children())
                    if (const std::string& below = child->Name();
                        data.orginLocalScaleList.contains(below)) {
                        // A bone stretched to 2 gives its child 0.5. If the child has its own
                        // stretch of 1.5 and rest 1, its local scale becomes 0.75, which shows as
                        // 1.5 below the bone. Only direct children that were remembered are
                        // corrected.
                        data.orginChangeScaleList[below] =
                            Divided(Vector3::One, data.ChangedScaleParamsList[name]);
                        data.changedScaleList[below] = data.orginLocalScaleList[below] *
                                                       data.ChangedScaleParamsList[below] *
                                                       data.orginChangeScaleList[below];
                    }
        }
        for (auto axis : Axes) {
            if (part.positionChange.*axis == 1) {
                // Adds an entry only when there is none, so an axis that another part has moved
                // isn't put back.
                data.changedPositionList.emplace(name, data.orginLocalPositionList[name]);
                // At Shoulders a value of 0.05 takes a first bone from 0.2 to 0.25 and a second
                // from -0.2 to -0.25.
                data.changedPositionList[name].*axis =
                    data.orginLocalPositionList[name].*axis +
                    (i == 1 && part.id == Shoulders ? -1 : 1) * part.floatValue;
            }
            if (part.rotationChange.*axis == 1) {
                data.changedRotationList.emplace(name, data.orginLocalRotationList[name]);
                data.changedRotationList[name].*axis =
                    data.orginLocalRotationList[name].*axis +
                    (i == 1 && part.isMirror ? -1 : 1) * part.floatValue;
            }
        }
    }
    // The lists hold the changes of earlier calls and the corrected children too, so all of them
    // are set again and not just this part's bones.
    for (const auto& [name, scale] : data.changedScaleList)
        customRole.SetBoneScale(name, scale);
    for (const auto& [name, position] : data.changedPositionList)
        customRole.SetBonePos(name, position);
    for (const auto& [name, angles] : data.changedRotationList)
        customRole.SetBoneRot(name, angles);
}

void BodyShaping::Reset(CustomRoleController& customRole) {
    for (ECustomStyple type : {ECustomStyple::Body, ECustomStyple::NieLian}) {
        const auto& data = *customRole.bodyData;
        // UpdateBody changes the parts but adds none to these lists, so it may be called while
        // going through them. The avatar must have its bodyData.
        for (const auto& [id, part] : type == ECustomStyple::Body ? data.bodyList : data.faceList) {
            // For bones the flag itself is the resting value: 1 where the part scales, 0 where it
            // moves or turns.
            float rest = part->useBlend ? part->floatValue // which shaping leaves alone
                                        : HasAxis(part->scaleChange);
            UpdateBody(customRole, type, id, rest, 0, true);
        }
    }
}

// The reverse of FromSlider. With ends 0.5 and 2 and rest 1, a value of 1.5 is 0.5 away from rest
// and gives 0.5 + 0.5 * 0.5 / 1 = 0.75. For blend shapes it is the stored x alone.
float BodyShaping::GetSlider(const PartData& part) {
    if (part.useBlend)
        return part.blendValue.x;
    float rest = HasAxis(part.scaleChange) ? 1 : 0, away = part.floatValue - rest;
    float end = away < 0 ? part.minChangeValue : part.maxChangeValue;
    // An end that equals the rest would divide by zero, so the slider stays in the middle.
    return away == 0 || end == rest ? 0.5f : 0.5f + std::copysign(0.5f, away) * away / (end - rest);
}

} // namespace VantaClient
