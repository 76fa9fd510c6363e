/*
 * Applies the choices that make up an avatar's look: shapes, bone positions, colours, pictures,
 * hair and heads. A change goes to the meshes and mostly also into blendValueDic or bodyData, from
 * which hair and heads that arrive later are shaped and coloured. Models and pictures load in the
 * background; asked_ numbers the requests for each slot, and only the latest may show. Remember
 * notes a material's values before they are changed, so that ResetColours can put them back. The
 * feet are kept on the ground by measuring the soles and moving the whole node. Most colour and
 * picture calls need bodyData to be set.
 */
#include "avatar/body/CustomRoleController.h"

#include "assets/cache/AssetUtility.h"
#include "assets/cache/ResourceUtility.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleCreater.h"
#include "avatar/body/CustomRoleUtility.h"
#include "avatar/face/EyeController.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/UserFaceData.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SpringBones.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "ui/stack/UILoading.h"

#include <algorithm>

namespace VantaClient {

using engine::HumanBone, engine::Material, engine::SkinnedMeshRenderer;

DESCRIBE(CustomRoleController, Behaviour,
         FIELDS(body, Face, jiemao_L, jiemao_R, meimao_L, meimao_R, blendSmr, breast, toe, eye_l,
                eye_r, eyeController, toeOffset))

void CustomRoleController::Created() {
    ani = Get<engine::Animator>();
    mCombine = Get<CombineSkinMesh>();
    // FitShoes overwrites toeOffset, so the value without shoes is kept here.
    bareToeOffset_ = toeOffset;
}

// A callback that waits for the clothes may hold the creater, which would then never end.
void CustomRoleController::Destroyed() {
    if (creater)
        creater->StopLoading();
}

void CustomRoleController::PerFrame() { UpdatePos(); }

// -- Shapes ------------------------------------------------------------------------------------------------

static bool SetShape(const Ref<SkinnedMeshRenderer>& renderer, const std::string& name,
                     float value) {
    auto mesh = renderer ? renderer->GetMesh() : nullptr;
    int shape = mesh ? mesh->FindBlendShape(name) : -1;
    if (shape >= 0)
        renderer->SetBlendWeight(shape, value);
    return shape >= 0;
}

// A temporary value shows but isn't recorded, so GetBlendShapeValue doesn't report it and new hair
// doesn't get it. ShapeSpecial is tried only if the face has no such shape; a name that neither
// knows may still belong to one of the other meshes or the hair.
void CustomRoleController::SetBlendShape(const std::string& name, float value, bool istemple) {
    if (name == "no") // a row of the tables that has no shape yet
        return;
    if (!istemple)
        blendValueDic[name] = value;
    if (!SetShape(Face, name, value) && ShapeSpecial(name, value))
        return;
    for (const auto& renderer : blendSmr)
        SetShape(renderer, name, value);
    ShapeHair(name, value);
}

// What lies along the cheeks goes outwards with them.
void CustomRoleController::ShapeHair(const std::string& name, float value) {
    if (auto hair = mCombine ? mCombine->GetFace(FaceType::Hair) : nullptr)
        for (const auto& renderer : hair->GetAllBelow<SkinnedMeshRenderer>(Inactive::Include))
            SetShape(renderer, name, value);
}

float CustomRoleController::GetBlendShapeValue(const std::string& name) const {
    const float* value = blendValueDic.Get(name);
    return value ? *value : 0;
}

List<Ref<SkinnedMeshRenderer>> CustomRoleController::FaceMeshes() const {
    auto meshes = blendSmr;
    meshes.push_back(Face);
    return meshes;
}

// Shapes that no mesh has.
bool CustomRoleController::ShapeSpecial(const std::string& name, float value) {
    if (name.starts_with("EYE")) {
        TurnEyes(name, value);
        return true;
    }
    if (name != "XIONGBUKAIHE" && name != "XIONGBUSHANGXIA")
        return false;
    // The name is known, so the answer is true even with nothing to move, and the caller doesn't
    // go on to search the meshes.
    if (!breast)
        return true;
    if (name == "XIONGBUSHANGXIA") {
        // 50 is the middle and gives 0; 0 gives 0.01 and 100 gives -0.01. Only y changes here and
        // only x and z below, so neither slider undoes the other.
        breast->gravity.y = (50 - value) / 5000;
    } else {
        // The push is along the direction that the avatar faces at this moment: 0 gives 0.02
        // forwards, 100 as much backwards.
        Vector3 forward = ThisNode().Forward() * ((50 - value) / 2500);
        breast->gravity = {forward.x, breast->gravity.y, forward.z};
    }
    return true;
}

// "EYE_W" moves the eyes, "EYEBALL_W" the pictures on them. Each slider has two directions: the one that it
// isn't in comes with 0, and takes back only what it has done itself.
void CustomRoleController::TurnEyes(const std::string& name, float value) {
    char direction = name.back(); // as on a keyboard
    bool isUpright = direction == 'W' || direction == 'S';
    // Opposite directions share one entry: "EYE_W" and "EYE_S" both use "EYE_|". After "EYE_W"
    // with 30, "EYE_S" with 0 finds W there and returns, whereas "EYE_W" with 0 goes on and moves
    // the eyes back to the middle.
    if (char& before = eyeTurns_[name.substr(0, name.size() - 1) + (isUpright ? "|" : "-")];
        value != 0)
        before = direction;
    else if (before != direction)
        return;
    if (name.starts_with("EYE_")) {
        if (!eyeController)
            return;
        // Starts from the present offset so that the other axis is kept. 30 becomes 0.3 for W and
        // D, and -0.3 for S and A.
        Vector2 offset = eyeController->offsetValue();
        (isUpright ? offset.y : offset.x) =
            value / (direction == 'W' || direction == 'D' ? 100 : -100);
        return eyeController->SetOffsetValue(offset.x, offset.y);
    }
    // 30 becomes -0.03 for W and A, and 0.03 for S and D. The four pictures below get the same
    // offset, or the mask, the tint and the glow would slip off the eye's base picture.
    float moved = value * (direction == 'W' || direction == 'A' ? -0.001f : 0.001f);
    for (const auto& material : MaterialsOf(int(FaceType::Pupil))) {
        if (auto shown = material->GetTexture("_BaseMap"))
            shown->SetWrap(engine::TextureInfo::Wrap::Clamp); // or its other end comes into sight
        for (const char* picture :
             {"_BaseMap", "_MakeUpMask1_RGB", "_Mask1_Rchannel_TextureAmountA", "_EmissionMap"}) {
            Vector2 offset = material->TextureOffset(picture);
            (isUpright ? offset.y : offset.x) = moved;
            material->SetTextureOffset(picture, offset);
        }
    }
}

// This and the two setters below skip names that the skeleton doesn't have.
void CustomRoleController::SetBoneScale(const std::string& name, Vector3 value) {
    if (auto bone = GetBonePos(name))
        bone->SetLocalScale(value);
}
void CustomRoleController::SetBonePos(const std::string& name, Vector3 value) {
    if (auto bone = GetBonePos(name))
        bone->SetLocalPosition(value);
}
void CustomRoleController::SetBoneRot(const std::string& name, Vector3 value) {
    if (auto bone = GetBonePos(name))
        bone->SetLocalAngles(value);
}

void CustomRoleController::ChangeBody(const Shared<UserFaceData>& data) {
    for (const auto& [id, value] : UserFaceData::Items(data->face_blendshape))
        if (bodyData && bodyData->bodyList.contains(id))
            BodyShaping::UpdateBody(*this, ECustomStyple::Body, id, engine::ToFloat(value), 0,
                                    true);
}

// Height of the soles above the parent's origin, which is taken as the ground. With the toe at
// 1.10, an offset of -0.08, a scale of 1 and the parent at 1.00 the avatar floats by 0.02. Without
// a toe it is 0, so nothing gets moved.
float CustomRoleController::SoleHeight() const {
    auto parent = ThisNode().Parent();
    return toe ? toe->Position().y + toeOffset * ThisNode().Scale().y -
                     (parent ? parent->Position().y : 0)
               : 0;
}
// The node moves only while the avatar rests on its feet. standsAt_ follows in any case, so that
// Settle knows the right height when it stands up again.
void CustomRoleController::Lift(float height) {
    if (rests_ == Rests::OnFeet)
        ThisNode().SetLocalPosition(ThisNode().LocalPosition() + Vector3{0, height, 0});
    standsAt_ += height;
}
void CustomRoleController::UpdatePos() {
    rests_ = Rests::OnFeet;
    Lift(-SoleHeight());
    // Replaces the sum that Lift has kept by the height that was really reached, so that errors
    // don't add up.
    standsAt_ = ThisNode().LocalPosition().y;
}
// Notes how the body rests and returns the local position for it: the standing height on its feet,
// otherwise the parent's origin. A node without this behaviour gets the origin too.
Vector3 CustomRoleController::Settle(Rests how, const Node& body) {
    auto role = body.Get<CustomRoleController>();
    if (role)
        role->rests_ = how;
    return {0, role && how == Rests::OnFeet ? role->standsAt_ : 0, 0};
}
void CustomRoleController::PutOnFeet(Node& body) {
    body.SetLocalPosition(Settle(Rests::OnFeet, body));
    body.SetLocalAngles({});
}

// Makes up for what a change does to the height of the soles. If shoes lower them from 0 to -0.04,
// the avatar rises by 0.04. Unlike UpdatePos this doesn't force them to the ground: a foot that
// was raised before stays raised by as much.
void CustomRoleController::KeepFeet(const std::function<void()>& change) {
    const float before = SoleHeight();
    change();
    Lift(before - SoleHeight());
}

void CustomRoleController::FitShoes() {
    // Counts from the bare offset, not the present one, or each change of shoes would add to the
    // last.
    KeepFeet([this] { toeOffset = bareToeOffset_ - (mCombine ? mCombine->SoleThickness() : 0); });
}

// Turns the parent, so the avatar's own rotation stays free for Settle's callers. An offset of 30
// gives an angle of -20.
void CustomRoleController::RotateSelf(float offset) {
    if (auto parent = ThisNode().Parent())
        parent->SetLocalRotation(parent->LocalRotation() *
                                 Quaternion::FromAxis(Vector3::Up, offset / -1.5f));
}

void CustomRoleController::PlayCustomRoleAni() {
    if (ani)
        ani->Play("customroleidle");
}

// -- Colours and pictures ------------------------------------------------------------------------------------

// Where the colour and the picture of a slot go. "" for none.
struct SlotLook {
    FaceType type;
    const char *colour, *picture;
};
static constexpr const char* Base = "_BaseColor";
// The names are also read for what they contain: "Color" makes ResetColours restore a colour
// instead of a picture, "Mask" makes Remember change the shader, and "Mask1" makes ShowMakeUp look
// for a mask. A new row has to fit these tests.
static constexpr SlotLook Looks[] = {
    {FaceType::Face, "", "_BaseMap"},
    {FaceType::Eye, "_Mask1_Rchannel_ColorAmountA", ""},
    {FaceType::Pupil, "_Mask1_Rchannel_ColorAmountA", "_Mask1_Rchannel_TextureAmountA"},
    {FaceType::EyeBrow, Base, "_BaseMap"},
    {FaceType::Mouth, "_Mask1_Bchannel_ColorAmountA", "_Mask1_Bchannel_TextureAmountA"},
    {FaceType::EyeShadow, "_Mask1_Rchannel_ColorAmountA", "_Mask1_Rchannel_TextureAmountA"},
    {FaceType::Blush, "_Mask1_Gchannel_ColorAmountA", "_Mask1_Gchannel_TextureAmountA"},
    {FaceType::Eyeliner, "_Mask1_Achannel_ColorAmountA", "_Mask2_Rchannel_TextureAmountA"},
    {FaceType::Skin, Base, "_BaseMap"},
    {FaceType::PupilBase, "", "_BaseMap"},
    {FaceType::PupilMask, "", "_MakeUpMask1_RGB"},
    {FaceType::FaceMask, "", "_MakeUpMask1_RGB"},
    {FaceType::EyeLash, "", "_BaseMap"},
};

static const SlotLook* LookOf(int type) {
    auto found = std::ranges::find(Looks, FaceType(type), &SlotLook::type);
    return found == std::end(Looks) ? nullptr : found;
}

// The face is made of several meshes, which share its material. Its far ones take it over by themselves.
void CustomRoleController::AddFaces(List<Ref<Material>>& materials) const {
    // Materials are matched by name, since a mesh may hold an instance of its own. Without a face
    // material there is nothing to compare with.
    auto shown = Face ? Face->GetMaterial() : nullptr;
    if (!shown)
        return;
    for (const auto& renderer : mCombine ? mCombine->Bare() : List<Ref<SkinnedMeshRenderer>>{Face})
        for (int i = 0; i < int(renderer->Materials().size()); ++i)
            if (renderer->GetMaterial(i) && renderer->GetMaterial(i)->Name() == shown->Name())
                materials.push_back(renderer->OwnMaterial(i));
}

List<Ref<Material>> CustomRoleController::MaterialsOf(int type) const {
    List<Ref<Material>> materials;
    auto add = [&](const Ref<SkinnedMeshRenderer>& renderer) {
        if (renderer && renderer->GetMaterial())
            materials.push_back(renderer->OwnMaterial());
    };
    auto addEye = [&](const Ref<Node>& eye) {
        add(eye ? eye->Get<SkinnedMeshRenderer>() : nullptr);
    };
    switch (FaceType(type)) {
    case FaceType::Pupil:
    case FaceType::PupilBase:
    case FaceType::PupilMask:
        addEye(eye_l);
        addEye(eye_r);
        break;
    case FaceType::EyeBrow:
        add(meimao_L);
        add(meimao_R);
        break;
    case FaceType::EyeLash:
        add(jiemao_L);
        add(jiemao_R);
        break;
    case FaceType::Skin:
        add(body);
        if (mCombine)
            for (const auto& foot : mCombine->Feet())
                add(foot);
        break;
    case FaceType::Mouth: // painted onto the moving face, or part of its picture
        // Starts at 1 because the first material is that of the face itself, which AddFaces finds.
        for (int i = 1; Face && i < int(Face->Materials().size()); ++i)
            materials.push_back(Face->OwnMaterial(i));
        [[fallthrough]];
    default: AddFaces(materials);
    }
    return materials;
}

// Has to be called before the change that it is for. Only the first value of a material's property
// is kept, so after several colours in a row ResetColours still finds the one from before them.
void CustomRoleController::Remember(const Ref<Material>& material, const char* property) {
    auto isIt = [&](const Natural& one) {
        return one.material == material && std::string_view(one.property) == property;
    };
    if (std::ranges::none_of(natural_, isIt))
        natural_.push_back(
            {material, property, material->GetColour(property), material->GetTexture(property)});
    if (std::string_view(property).contains("Mask")) // make-up
        material->SetShader(engine::Shader::Find("person"));
}

void CustomRoleController::ResetColours() {
    // The list is emptied as it is taken, so the next change starts to remember afresh.
    for (const Natural& one : std::exchange(natural_, {}))
        if (!one.material)
            continue; // of hair that is gone
        else if (std::string_view(one.property).contains("Color"))
            one.material->SetColour(one.property, one.colour);
        else
            one.material->SetTexture(one.property, one.picture);
    // The entries stay but hold no colour; ColourAgain skips such ones.
    for (auto& [id, colour] : bodyData->colorList)
        colour = {};
    for (auto& [type, picture] : bodyData->spriteList) {
        picture = "";
        ++asked_[type]; // drops a picture that is still on its way
    }
    shown_.clear();
}

// A mask says where make-up goes. Looks may bring one; there is a plain one for each of the other materials.
void CustomRoleController::ShowMakeUp(const Ref<Material>& material, std::string_view property) {
    constexpr const char* Mask = "_MakeUpMask1_RGB";
    auto hasMask = [=] {
        auto mask = material->GetTexture(Mask);
        return mask && mask != engine::Texture::Clear();
    };
    // An empty picture counts as no mask. The same test runs again when the file is there, because
    // a look may have brought its own mask in the meantime, and that one must win.
    if (!property.contains("Mask1") || hasMask())
        return;
    ResourceUtility::GetTextureAsync(material->Name() + "_mask.png",
                                     {this, [=, this](const Ref<engine::Texture>& picture) {
                                          if (!material || !picture || hasMask())
                                              return;
                                          Remember(material, Mask);
                                          material->SetTexture(Mask, picture);
                                      }});
}

void CustomRoleController::ChangeColor(int id, Vector4 color) {
    // Recorded even if nothing can show it yet: ColourAgain applies it when the hair or head has
    // arrived.
    bodyData->colorList[id] = color;
    Colour colour{color.x, color.y, color.z, color.w};
    // Hair and brows are drawn opaque, while the recorded colour keeps its own fourth value.
    if (FaceType(id) == FaceType::Hair || FaceType(id) == FaceType::EyeBrow)
        colour.a = 1;
    if (FaceType(id) == FaceType::Hair) {
        auto hair = mCombine ? mCombine->GetFace(FaceType::Hair) : nullptr;
        auto renderer = hair ? hair->GetBelow<engine::Renderer>(Inactive::Include) : nullptr;
        if (renderer)
            for (const auto& material : renderer->OwnMaterials()) {
                Remember(material, Base);
                material->SetColour(Base, colour);
            }
        return;
    }
    const SlotLook* look = LookOf(id);
    if (!look || !*look->colour)
        return;
    auto materials = MaterialsOf(id);
    // MaterialsOf gives only the body and the feet for skin; the face has to take the same colour,
    // or the neck would show an edge.
    if (FaceType(id) == FaceType::Skin)
        AddFaces(materials);
    for (const auto& material : materials) {
        Remember(material, look->colour);
        material->SetColour(look->colour, colour);
        ShowMakeUp(material, look->colour);
    }
}

// Hair is a model and goes on to ChangePrefab; the other slots get a picture. An empty path or a
// slot without a picture changes nothing, yet calls back at once, so that callers who count their
// answers don't wait for ever.
void CustomRoleController::ChangeSprite(int type, const std::string& path,
                                        const Callback<std::string, Ref<Node>>& cb, bool showload) {
    std::string key = ToText(type) + path;
    if (FaceType(type) == FaceType::Hair && !path.empty())
        return ChangePrefab(type, path, "", {this, [=](const Ref<Node>& hair) { cb(key, hair); }},
                            showload);
    const SlotLook* look = LookOf(type);
    if (path.empty() || !look || !*look->picture)
        return cb(key, {});
    auto busy = std::make_shared<Awaited>();
    busy->Set(showload);
    // As with models, it belongs to the look from now on.
    shown_.emplace(type, bodyData->spriteList[type]); // keeps what shows, not one on its way
    bodyData->spriteList[type] = path;
    ResourceUtility::GetTextureAsync(
        path, [=, self = Ref(this), number = ++asked_[type]](const Ref<engine::Texture>& picture) {
            // Comes before the test for the avatar, so that the waiting also ends if that is gone.
            busy->Set(false);
            if (!self)
                return;
            // Only the latest request may show or touch the record. If "a.png" shows while "b.png"
            // and then "c.png" are asked for, shown_ still holds "a.png"; should "c.png" fail, the
            // record returns to that. The older request still gets its callback.
            if (self->asked_[type] == number) {
                if (picture)
                    self->SetPicture(type, look->picture, picture);
                else
                    self->bodyData->spriteList[type] = self->shown_[type];
                self->shown_.erase(type);
            }
            cb(key, {});
        });
}

void CustomRoleController::SetPicture(int type, const char* property,
                                      const Ref<engine::Texture>& picture) {
    // A new base picture also replaces the emission picture, which would otherwise go on glowing
    // in the old pattern.
    for (const auto& material : MaterialsOf(type))
        for (const char* name : {property, "_EmissionMap"})
            if (name == property || std::string_view(property) == "_BaseMap") {
                Remember(material, name);
                material->SetTexture(name, picture);
            }
}

// "pos:0,1,0|rot:0,90,0"
static std::optional<ChangeExtraData> ReadPlace(const std::string& text) {
    // Without text the hair is bound to the skeleton. Any other text gives it a root, and a part
    // that is absent or can't be read stays at zero: "pos:0,1,0" alone means no rotation.
    if (text.empty())
        return std::nullopt;
    ChangeExtraData place;
    place.hasRoot = true;
    for (const std::string& item : engine::Split(text, "|")) {
        auto parts = engine::Split(item, ":");
        auto value = parts.size() == 2 ? Vector3::Parse(parts[1]) : std::nullopt;
        if (value && parts[0] == "pos")
            place.localPos = *value;
        if (value && parts[0] == "rot")
            place.localRot = *value;
    }
    return place;
}

// Hair comes undyed, and a head without the skin's colour.
static void ColourAgain(CustomRoleController& role) {
    // A copy, because ChangeColor writes into the very list that is walked here.
    const auto colours = role.bodyData->colorList;
    for (const auto& [id, colour] : colours)
        if (colour != Vector4())
            role.ChangeColor(id, colour);
}

void CustomRoleController::ChangePrefab(int type, const std::string& path,
                                        const std::string& extraData, const Callback<Ref<Node>>& cb,
                                        bool showload) {
    const bool isHair = FaceType(type) == FaceType::Hair;
    if (!isHair && FaceType(type) != FaceType::Head)
        return cb({});
    // It belongs to the look from now on, also when that is saved before it is there.
    Keep(FaceType(type), path, extraData);
    ResourceUtility::GetCloth(
        path,
        [=, self = Ref(this), number = ++asked_[type]](const std::string&, const Ref<Node>& part) {
            // Wanted only if the avatar still exists and nothing newer was asked for in this slot.
            // A model that comes too late has no other owner and is destroyed, also when the
            // avatar itself is gone.
            bool isWanted = self && self->mCombine && self->asked_[type] == number;
            if (part && !isWanted)
                Destroy(part);
            if (!self)
                return;
            // The latest request failed, so the record goes back to what is worn. Its node bears
            // its path as a name, which is set below when a part is put on.
            if (!part && isWanted) {
                auto worn = self->mCombine->GetFace(FaceType(type));
                self->Keep(FaceType(type), worn ? worn->Name() : "", self->hairPlace_);
            }
            if (!part || !isWanted)
                return cb({});
            part->SetName(path);
            // Placed at the avatar's origin first; ChangeFace moves hair with a root from there to
            // its own place.
            part->SetParent(&self->ThisNode());
            part->SetLocalPosition({});
            part->SetLocalRotation({});
            // The place of the hair that is worn, whereas hairExtra in the record is already that
            // of the last one asked for.
            if (isHair)
                self->hairPlace_ = extraData;
            self->mCombine->ChangeFace(FaceType(type), part,
                                       isHair ? ReadPlace(extraData) : std::nullopt);
            ColourAgain(*self);
            for (const auto& [name, value] : self->blendValueDic)
                self->ShapeHair(name, value);
            cb(part);
        },
        false, showload);
}

void CustomRoleController::TakeOff(FaceType part) {
    // Voids a model that is still on its way, which would otherwise come back after the removal.
    ++asked_[int(part)];
    if (mCombine && mCombine->GetFace(part))
        mCombine->ChangeFace(part, {});
    if (part == FaceType::Hair)
        hairPlace_.clear();
    Keep(part, "", "");
}

void CustomRoleController::Keep(FaceType part, const std::string& model, const std::string& extra) {
    (part == FaceType::Hair ? bodyData->hair : bodyData->head) = model;
    if (part == FaceType::Hair)
        bodyData->hairExtra = extra;
}

// -- A whole part of a face, as the API offers it --------------------------------------------------------------

void CustomRoleController::ChangeFace(FaceType type, const Shared<UserFaceData>& data,
                                      const Callback<>& cb, const FaceChange& how) {
    auto models = UserFaceData::Items(data->face_prefab);
    if (models.empty())
        return FinishFace(type, data, cb, how);
    const auto before = bodyData->colorList;
    const auto colours = UserFaceData::Items(data->face_color);
    // Recorded before the models are there, so that ColourAgain gives them the new colours as soon
    // as they are put on and they don't show the old ones first.
    for (const auto& [id, text] : colours)
        bodyData->colorList[id] = AssetUtility::Str2Vector4(text);
    auto takeBack = [=, this] { // but keeps colours that were chosen meanwhile
        for (const auto& [id, text] : colours)
            if (auto& colour = bodyData->colorList[id]; colour == AssetUtility::Str2Vector4(text))
                colour = before.Get(id) ? *before.Get(id) : Vector4();
    };
    // The full count is set before the first request, so an answer that comes at once can't bring
    // it to 0 too early. It is shared because the answers outlive this call.
    auto left = std::make_shared<std::size_t>(models.size());
    auto isOver = std::make_shared<bool>(); // another one was chosen meanwhile, or it can't be had
    for (const auto& [part, path] : models) {
        // ChangePrefab will count up asked_ itself, so its number is worked out beforehand: with 4
        // there now, this request is 5. If the entry says 6 on arrival, a newer one was chosen. No
        // model while it still says 5 means a failure, and the colours are taken back. In both
        // cases the colours, shapes and pictures in FinishFace are left out, but the callback
        // still runs.
        auto came = [=, this, part = part, number = asked_[part] + 1](const Ref<Node>& model) {
            const bool isLost = !model && asked_[part] == number;
            if (isLost)
                takeBack();
            *isOver |= isLost || asked_[part] > number;
            if (--*left == 0)
                *isOver ? cb() : FinishFace(type, data, cb, how);
        };
        ChangePrefab(part, path, data->face_blendshape, {this, came}, how.showload);
    }
}

void CustomRoleController::FinishFace(FaceType type, const Shared<UserFaceData>& data,
                                      const Callback<>& cb, const FaceChange& how) {
    for (const auto& [id, text] : UserFaceData::Items(data->face_color)) {
        ChangeColor(id, AssetUtility::Str2Vector4(text));
    }
    // For hair that text says where it sits.
    for (const auto& [id, text] : type == FaceType::Hair
                                      ? UserFaceData::Items("")
                                      : UserFaceData::Items(data->face_blendshape)) {
        // Shapes that this body's tables don't have are skipped, and so is text that can't be read
        // as weights.
        auto* shape = bodyData->faceList.Get(id);
        if (!shape)
            continue;
        if (auto value = BodyShaping::ReadWeights(text))
            BodyShaping::ChangeBlendShape(*this, **shape, value->x, value->y, how.istemple);
    }
    // Pictures come last because they load in the background; the callback is handed on and runs
    // after the last of them.
    ChangePictures(data, cb, how.showload);
}

void CustomRoleController::ChangePictures(const Shared<UserFaceData>& data, const Callback<>& cb,
                                          bool showload) {
    auto pictures = UserFaceData::Items(data->face_mapping);
    if (pictures.empty())
        return cb();
    // Failed and outdated pictures count as well, since ChangeSprite calls back for these too.
    auto left = std::make_shared<std::size_t>(pictures.size());
    for (const auto& [type, path] : pictures)
        ChangeSprite(type, path,
                     {this,
                      [=](const std::string&, const Ref<Node>&) {
                          if (--*left == 0)
                              cb();
                      }},
                     showload);
}

// -- Places ------------------------------------------------------------------------------------------------------

Ref<Node> CustomRoleController::GetBonePos(const std::string& name) const {
    // The map holds the nodes that the avatar had at its start, so a bone of the same name in a
    // garment isn't found by mistake. The search through the whole tree is for figures without a
    // wardrobe.
    if (!mCombine)
        return ThisNode().FindDeep(name);
    const auto* bone = mCombine->childTransforms.Get(name);
    return bone ? *bone : nullptr;
}

List<Ref<Node>> CustomRoleController::GetBonesTrans() const {
    return CustomRoleUtility::Bones(ani);
}

// The animator's bone comes first, as it doesn't depend on names; the name is for skeletons that
// the animator has no such bone for.
static Ref<Node> FindBone(const CustomRoleController& role, HumanBone bone, const char* name) {
    auto animator = role.Get<engine::Animator>();
    auto found = animator ? animator->Bone(bone) : nullptr;
    return found ? found : role.GetBonePos(name);
}

Vector3 CustomRoleController::GetNeckPos() const {
    auto neck = FindBone(*this, HumanBone::Neck, "Neck_01");
    return neck ? neck->Position() : Vector3();
}

float CustomRoleController::GetShoulderY() {
    // Looked up once and then kept. While it isn't found, each call searches again and the height
    // is 0.
    if (!shoulderBone)
        shoulderBone = FindBone(*this, HumanBone::LeftShoulder, "Clavicle_L");
    return shoulderBone ? shoulderBone->Position().y : 0;
}

float CustomRoleController::GetHeadTopY() {
    // The top is a node directly below the head, so it needs the head first; it is kept in the
    // same way.
    if (!headTopBone)
        if (auto head = FindBone(*this, HumanBone::Head, "Head"))
            headTopBone = head->Find("Bip001 HeadNub");
    return headTopBone ? headTopBone->Position().y : 0;
}

} // namespace VantaClient
