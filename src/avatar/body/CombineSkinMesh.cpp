/*
 * Puts clothes, hair and heads onto an avatar's skeleton and decides what shows where a slot is
 * empty. Expect numbers the requests; once a model is there, ChangeCloth clears the slots that it
 * excludes, records it through Wear, binds it to the avatar's bones and has CheckDefault show or
 * hide the plain parts. A whole model stands beside the avatar instead, and only one of the two
 * shows. The numbers in expected_ tell which request came last, whatever the order of arrival.
 * Created has to run first, as it fills the map of bones that binding needs.
 */
#include "avatar/body/CombineSkinMesh.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "engine/animation/SpringBones.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/Texture.h"
#include "engine/models/Model.h"
#include "player/PlayerController.h"
#include "util/GameTool.h"

#include <algorithm>

namespace VantaClient {

using engine::Material, engine::SkinnedMeshRenderer, engine::Texture;
using enum ClothType;

DESCRIBE(CombineSkinMesh, Behaviour,
         FIELDS(Body, far, FaceList, hairRoot, boneColliders, defaultToufa, defaultShangyi,
                defaultXiazhuang, defaultXiezi, defaultFoot1, defaultFoot2))

static void Collect(Node& node, Map<std::string, Ref<Node>>& nodes) {
    // The first node of a name stays. Parents come before their children, so a second node of that
    // name further down can't be reached through this map.
    nodes.emplace(node.Name(), &node);
    for (Node* child : node.Children())
        Collect(*child, nodes);
}

void CombineSkinMesh::Created() {
    Collect(ThisNode(), childTransforms);
    Adopt(&ThisNode());
    for (const auto& skin : Skin())
        skin->SetShader(engine::Shader::Find("person")); // clothes cover parts of it
    if (defaultFoot2)
        defaultFoot2->SetActive(false);
}

bool CombineSkinMesh::IsOwn() const {
    auto player = OwnPlayer();
    for (const Node* node = &ThisNode(); player && node; node = node->Parent().Get())
        if (node == &player->ThisNode())
            return true;
    return bool(CustomManager::Instance()->testPlayer);
}

Ref<Node> CombineSkinMesh::GetFace(FaceType type) const {
    // ChangeFace leaves an empty entry when a part is taken off, so a slot may be missing or hold
    // nothing; both give null.
    const auto* part = EquipFaceDic.Get(type);
    return part ? *part : nullptr;
}

bool CombineSkinMesh::HasClothType(ClothType type) const {
    const auto* garment = EquipClothDic.Get(type);
    return garment && *garment;
}

// -- Onto the skeleton ---------------------------------------------------------------------------------------

// A garment comes with a skeleton of its own. What the avatar's lacks goes with the bone above it.
Ref<Node> CombineSkinMesh::FindBone(const Ref<Node>& bone) const {
    // Climbs the garment's own skeleton until the avatar knows a name. If a skirt has a bone "Hem"
    // below "Pelvis" and the avatar has only "Pelvis", both end there. Empty when no name up to
    // the root matches.
    for (Ref<Node> node = bone; node; node = node->Parent())
        if (const auto* found = childTransforms.Get(node->Name()))
            return *found;
    return {};
}

// Lamps for people light a layer of their own, and some cameras leave it out.
void CombineSkinMesh::Adopt(const Ref<Node>& part) const {
    GameTool::SetLayer(ThisNode().Layer(), part);
}

constexpr const char* OwnBody = "body"; // the mesh that a garment brings in place of the avatar's

void CombineSkinMesh::Bind(const Ref<Node>& part) const {
    for (const auto& renderer : part->GetAllBelow<SkinnedMeshRenderer>(Inactive::Include)) {
        // Vertices refer to bones by their place in this list, so each bone gets an entry in the
        // old order, even if it is empty or a repetition.
        std::vector<Ref<Node>> bones;
        for (const auto& bone : renderer->Bones())
            bones.push_back(FindBone(bone));
        renderer->SetBones(std::move(bones));
        if (renderer->ThisNode().Name() == OwnBody && Body)
            renderer->SetMaterial(Body->GetMaterial());
    }
    if (auto skeleton = part->Find("Bip_01"))
        skeleton->SetActive(false);
}

// -- Hair and heads --------------------------------------------------------------------------------------------

void CombineSkinMesh::ChangeFace(FaceType type, const Ref<Node>& part,
                                 const std::optional<ChangeExtraData>& extraData) {
    if (auto before = GetFace(type))
        Destroy(before);
    // Written for an empty part too, since that is how one is taken off. The three calls at the
    // end read this entry and also run then, as the plain hair or the own head may have to come
    // back.
    EquipFaceDic[type] = part;
    if (part) {
        part->SetActive(true);
        Adopt(part);
        if (extraData && extraData->hasRoot) {
            part->SetParent(hairRoot ? hairRoot : Ref(&ThisNode()));
            part->SetLocalPosition(extraData->localPos);
            part->SetLocalAngles(extraData->localRot);
            part->SetLocalScale(Vector3::One);
        } else {
            Bind(part);
        }
        auto springs = part->GetBelow<engine::SpringBones>(Inactive::Include);
        if (springs && !boneColliders.empty()) // without any, it keeps its own
            springs->colliders = boneColliders;
    }
    ShowHead();
    ShowHair(false);
    FitHair();
}

// A separate head replaces the avatar's own together with any hair. The plain hair shows only if
// there is neither. Bared ears hide hair and hat but leave their slots filled, so a later call
// brings them back.
void CombineSkinMesh::ShowHead() {
    auto head = GetFace(FaceType::Head), hair = GetFace(FaceType::Hair);
    for (const auto& own : FaceList)
        own->SetActive(!head);
    if (hair)
        hair->SetActive(!head && !hasBareEars_);
    if (defaultToufa)
        defaultToufa->SetActive(!hair && !head && !hasBareEars_);
    if (HasClothType(Toushi))
        EquipClothDic[Toushi]->SetActive(!hasBareEars_);
}

void CombineSkinMesh::BareEars(bool isBare) {
    hasBareEars_ = isBare;
    ShowHead();
}

void CombineSkinMesh::ShowHair(bool isPlain) {
    auto hair = GetFace(FaceType::Hair);
    auto variants = hair ? hair->GetAllBelow<engine::Renderer>(Inactive::Include)
                         : std::vector<Ref<engine::Renderer>>();
    // The flag is compared as a number: false shows the first renderer, true the second. Hair with
    // any other count has no variants and stays as it is.
    if (variants.size() == 2)
        for (int i : {0, 1})
            variants[i]->ThisNode().SetActive(i == isPlain);
}

// Some hair is worn lower below a hat.
void CombineSkinMesh::FitHair() {
    auto hair = GetFace(FaceType::Hair);
    auto renderer = hair ? hair->GetBelow<SkinnedMeshRenderer>(Inactive::Include) : nullptr;
    int shape = renderer && renderer->GetMesh() ? renderer->GetMesh()->FindBlendShape("MAOZI") : -1;
    if (shape >= 0)
        renderer->SetBlendWeight(shape, HasClothType(Toushi) ? 100 : 0);
}

// -- Clothes ---------------------------------------------------------------------------------------------------

std::vector<ClothType> CombineSkinMesh::Excluded(ClothType type) {
    // The lists go both ways: a slot that is named here names this one back. Without that, the
    // result would depend on which of the two was chosen first, so a new pair has to be added on
    // both sides.
    switch (type) {
    case Lianyiqun: return {Taozhuang, Shangyi, Xiazhuang, Short_Xiazhuang};
    case Shangyi: return {Lianyiqun, Taozhuang};
    case Xiazhuang: return {Lianyiqun, Taozhuang, Short_Xiazhuang};
    case Taozhuang: return {Lianyiqun, Shangyi, Xiazhuang, Short_Xiazhuang};
    case Short_Xiazhuang: return {Lianyiqun, Taozhuang, Xiazhuang};
    case Xiezi: return {PingXiezi};
    case PingXiezi: return {Xiezi};
    default: return {};
    }
}

// Stockings only show the body again.
static bool EndsWholeModel(ClothType type) { return type != SpecialModel && type != Changtongwa; }

int CombineSkinMesh::Expect(ClothType type, const std::string& model,
                            const std::string& elementid) {
    // Excluded slots get the same number without a garment, which voids what was on its way to
    // them. With Shangyi asked for as 5 and Lianyiqun as 6, Shangyi's entry now says 6, so
    // IsExpected(Shangyi, 5) is false when the first one arrives.
    expected_[type] = {++asked_, {model, elementid}};
    for (ClothType other : Excluded(type))
        expected_[other] = {asked_, {}};
    // The lookup also creates the entry of SpecialModel, which Wanted reads with at() and would
    // otherwise throw. Only a whole model still on its way is voided here; one that is worn has no
    // model in its order and keeps its number.
    if (Order& whole = expected_[SpecialModel];
        EndsWholeModel(type) && !whole.garment.model.empty())
        whole = {asked_, {}};
    return asked_;
}
bool CombineSkinMesh::IsExpected(ClothType type, int number) const {
    const Order* last = expected_.Get(type);
    return last && last->number == number;
}
bool CombineSkinMesh::IsTakenSince(ClothType type, int asked) const {
    auto isLater = [&](ClothType slot) {
        const Order* last = expected_.Get(slot);
        return last && last->number > asked;
    };
    // For a whole model any later request counts, whatever its slot. Other slots need only their
    // own number, since Expect writes it to the excluded ones too, and a later whole model counts
    // only while it is worn or on its way.
    if (type == SpecialModel)
        return asked_ > asked;
    return isLater(type) ||
           (EndsWholeModel(type) && isLater(SpecialModel) && Wanted().contains(SpecialModel));
}
void CombineSkinMesh::GiveUp(ClothType type, int number) {
    // An older number says nothing about the garment that was asked for after it. The number stays
    // and only the garment goes, so Wanted falls back to what is worn.
    if (IsExpected(type, number))
        expected_[type].garment = {};
}

Map<ClothType, CombineSkinMesh::Garment> CombineSkinMesh::Wanted() const {
    // Starts from what is worn and lays the open requests over it. Their order in the map doesn't
    // matter, because of two that exclude each other Expect has voided the older.
    Map<ClothType, Garment> wanted;
    for (const auto& [slot, garment] : EquipClothDic)
        if (garment) {
            const auto* element = EquipClothIdDic.Get(slot);
            wanted[slot] = {garment->Name(), element ? *element : ""};
        }
    for (const auto& [slot, order] : expected_)
        if (!order.garment.model.empty()) {
            for (ClothType other : Excluded(slot))
                wanted.erase(other);
            // A whole model from request 3 gives way to shoes asked for as 5, but shoes asked for
            // as 2 are listed beside it. Equal numbers mean that this very request voided a whole
            // model on its way.
            if (EndsWholeModel(slot) && expected_.at(SpecialModel).number <= order.number)
                wanted.erase(SpecialModel);
            wanted[slot] = order.garment;
        }
    return wanted;
}

bool CombineSkinMesh::IsAwaiting() const {
    return std::ranges::any_of(
        expected_, [](const auto& order) { return !order.second.garment.model.empty(); });
}

void CombineSkinMesh::TakeOff(ClothType type) {
    if (!EquipClothDic.contains(type))
        return;
    if (auto garment = EquipClothDic[type])
        Destroy(garment);
    // The slot has to be empty before EquipWazi, which repaints the legs from what HasClothType
    // finds. The element is copied before its own entry goes, because the event still needs it.
    EquipClothDic.erase(type);
    std::string element = EquipClothIdDic[type];
    EquipClothIdDic.erase(type);
    if (IsOwn())
        Watcher::Dispatch(ChangeClothEvent, type, element, std::string());
    if (type == Changtongwa)
        EquipWazi();
    else
        ChangeBodyMask(type, nullptr);
    if (type == Toushi) {
        hatHeight_ = 0;
        FitHair();
    }
}

// How far a hat rises above the top of the head, in the space of its mesh. The inverse of a bind
// pose takes the origin to where the bone was when the mesh was made: with the hat's highest point
// at 1.82 and the bone at 1.70 the result is 0.12. It is never negative, and 0 without that bone.
// Wear calls this before Bind, while the bones are still the hat's own.
static float HeightOf(const Node& hat) {
    auto renderer = hat.GetBelow<SkinnedMeshRenderer>(Inactive::Include);
    if (!renderer || !renderer->GetMesh())
        return 0;
    const auto& poses = renderer->GetMesh()->BindPoses();
    for (std::size_t i = 0; i < std::min(renderer->Bones().size(), poses.size()); ++i)
        if (auto bone = renderer->Bones()[i]; bone && bone->Name() == "Bip001 HeadNub")
            return std::max(renderer->GetMesh()->Bounds().high.y - poses[i].Inverse().Point({}).y,
                            0.f);
    return 0;
}

void CombineSkinMesh::Wear(ClothType type, const Ref<Node>& garment, const std::string& elementid) {
    if (HasClothType(type))
        Destroy(EquipClothDic[type]);
    EquipClothDic[type] = garment;
    // The request is fulfilled, but its number stays for the comparison with that of a whole
    // model.
    expected_[type].garment = {};
    std::string before = std::exchange(EquipClothIdDic[type], elementid);
    if (IsOwn())
        Watcher::Dispatch(ChangeClothEvent, type, before, elementid);
    if (type == Toushi) {
        hatHeight_ = HeightOf(*garment);
        garment->SetActive(!hasBareEars_);
        FitHair();
    }
}

void CombineSkinMesh::ChangeCloth(ClothType type, const Ref<Node>& garment,
                                  const std::string& elementid, const Callback<Ref<Node>>& cb) {
    if (!garment) {
        // A new number without a garment: one that is still on its way to this slot is no longer
        // expected and can't undo the removal.
        expected_[type] = {++asked_, {}};
        TakeOff(type);
        if (type == SpecialModel)
            ShowSpecialCloth(false);
        CheckDefault();
        return cb({});
    }
    garment->SetActive(true);
    Adopt(garment);
    // A whole model that was chosen while this garment was on its way covers it.
    const bool isBelow =
        HasClothType(SpecialModel) && expected_[SpecialModel].number > expected_[type].number;
    // A whole model goes beside the avatar, under the same parent, because ShowSpecialCloth
    // switches the avatar's node off and a child would vanish with it. It keeps its own skeleton
    // and is not bound.
    if (type == SpecialModel) {
        Wear(type, garment, elementid);
        garment->SetParent(ThisNode().Parent());
        garment->SetLocalPosition(ThisNode().LocalPosition());
        garment->SetLocalRotation(ThisNode().LocalRotation());
        cb(garment);
        return ShowSpecialCloth(true);
    }
    if (type == Changtongwa) {
        Wear(type, garment, elementid);
        EquipWazi();
        cb(garment);
        return ShowSpecialCloth(isBelow);
    }
    // TakeOff clears body masks that the new garment may share, as Shangyi and Lianyiqun do, so it
    // has to come before the callback gets the garment.
    for (ClothType other : Excluded(type))
        TakeOff(other);
    auto controller = Get<CustomRoleController>();
    // Before the creater is complete, a whole model is only hidden further down, not destroyed. If
    // shoes were asked for as 5 and the whole model as 6, shoes that come last are put on out of
    // sight and the whole model stays.
    if (!isBelow && controller && controller->creater && controller->creater->isComplete())
        TakeOff(SpecialModel);
    Wear(type, garment, elementid);
    Bind(garment);
    if (auto levels = garment->GetBelow<engine::DetailLevels>(Inactive::Include))
        levels->Force(0);
    ShowSpecialCloth(isBelow);
    cb(garment);
    CheckDefault();
}

void CombineSkinMesh::ShowSpecialCloth(bool show) {
    auto special = HasClothType(SpecialModel) ? EquipClothDic[SpecialModel] : nullptr;
    // The avatar hides only if a whole model is there to take its place, so asking for one that
    // isn't worn leaves the avatar visible.
    ThisNode().SetActive(!special || !show);
    if (special)
        special->SetActive(show);
}

// A plain part shows only while none of the slots listed for it is filled. The two variants of the
// feet swap with PingXiezi, provided that both exist. Body goes when a worn garment brings a
// "body" mesh, or two skins would overlap. FitShoes comes at the end, since the soles may have
// changed.
void CombineSkinMesh::CheckDefault() {
    auto show = [this](const Ref<Node>& garment, std::initializer_list<ClothType> instead) {
        if (garment)
            garment->SetActive(std::ranges::none_of(
                instead, [this](ClothType type) { return HasClothType(type); }));
    };
    show(defaultShangyi, {Lianyiqun, Taozhuang, Shangyi});
    show(defaultXiazhuang, {Lianyiqun, Taozhuang, Xiazhuang, Short_Xiazhuang});
    show(defaultXiezi, {Xiezi, PingXiezi});
    if (defaultFoot1 && defaultFoot2) {
        show(defaultFoot1, {PingXiezi});
        defaultFoot2->SetActive(HasClothType(PingXiezi));
    }
    if (Body)
        Body->ThisNode().SetActive(std::ranges::none_of(EquipClothDic, [](const auto& worn) {
            return worn.second && worn.second->FindDeep(OwnBody);
        }));
    if (auto controller = Get<CustomRoleController>())
        controller->FitShoes();
}

float CombineSkinMesh::SoleThickness() const {
    // A shoe that reaches down to -0.04 gives 0.04; one that ends at or above 0 adds nothing.
    float thickness = 0; // models are made standing on the ground
    for (ClothType type : {Xiezi, PingXiezi})
        if (HasClothType(type))
            for (const auto& shoe :
                 EquipClothDic.at(type)->GetAllBelow<SkinnedMeshRenderer>(Inactive::Include))
                if (shoe->GetMesh())
                    thickness = std::max(thickness, -shoe->GetMesh()->Bounds().low.y);
    return thickness;
}

// -- The skin below them ---------------------------------------------------------------------------------------

List<Ref<SkinnedMeshRenderer>> CombineSkinMesh::Feet() const {
    List<Ref<SkinnedMeshRenderer>> feet;
    for (const auto& foot : {defaultFoot1, defaultFoot2})
        if (auto renderer = foot ? foot->GetBelow<SkinnedMeshRenderer>(Inactive::Include) : nullptr)
            feet.push_back(renderer);
    return feet;
}

List<Ref<SkinnedMeshRenderer>> CombineSkinMesh::Bare() const {
    auto bare = Feet();
    if (Body)
        bare.push_back(Body);
    for (const auto& own : FaceList)
        if (auto renderer = own->Get<SkinnedMeshRenderer>())
            bare.push_back(renderer);
    return bare;
}

List<Ref<Node>> CombineSkinMesh::Worn() const {
    List<Ref<Node>> worn;
    auto add = [&](const Ref<Node>& part) {
        if (part)
            worn.push_back(part);
    };
    for (const auto& [slot, garment] : EquipClothDic)
        add(garment);
    add(GetFace(FaceType::Hair));
    add(GetFace(FaceType::Head));
    for (const auto& own : {defaultToufa, defaultShangyi, defaultXiazhuang, defaultXiezi})
        add(own);
    return worn;
}

List<Ref<Material>> CombineSkinMesh::Skin() const {
    List<Ref<Material>> skin;
    if (Body)
        skin.push_back(Body->OwnMaterial());
    for (const auto& foot : Feet())
        skin.push_back(foot->OwnMaterial());
    return skin;
}

// A one-piece covers both halves with a single mask: it goes into the first, and the second is
// cleared so that nothing remains of a former lower garment. The mask of shoes goes to the feet as
// well as to Body. TakeOff passes null to clear them.
void CombineSkinMesh::ChangeBodyMask(ClothType type, const Ref<Texture>& mask) {
    auto set = [&](const char* name, const Ref<Texture>& picture) {
        if (Body)
            Body->OwnMaterial()->SetTexture(name, picture);
    };
    switch (type) {
    case Lianyiqun:
    case Taozhuang: set("_ClothMask2", nullptr); [[fallthrough]];
    case Shangyi: return set("_ClothMask1", mask);
    case Xiazhuang:
    case Short_Xiazhuang: return set("_ClothMask2", mask);
    case Xiezi:
    case PingXiezi:
        for (const auto& material : Skin())
            material->SetTexture("_ClothMask3", mask);
        return;
    default: return;
    }
}

void CombineSkinMesh::ResetBodyMask() {
    for (const auto& material : Skin())
        for (const char* mask : {"_ClothMask1", "_ClothMask2"})
            material->SetTexture(mask, nullptr);
}

// Stockings are painted onto the legs.
void CombineSkinMesh::EquipWazi() {
    // Without stockings both stay empty, and writing them below wipes the paint of the last pair.
    // Otherwise only the two pictures of the model are used, and the model itself is hidden.
    Ref<Texture> picture, where;
    if (HasClothType(Changtongwa)) {
        auto stockings = EquipClothDic[Changtongwa];
        if (auto renderer = stockings->GetBelow<engine::Renderer>(Inactive::Include)) {
            picture = renderer->GetMaterial()->GetTexture("_BaseMap");
            where = renderer->GetMaterial()->GetTexture("_MaskMap");
        }
        stockings->SetActive(false);
    }
    for (const auto& material : Skin()) {
        material->SetTexture("_MakeUpMask1_RGB", where);
        material->SetTexture("_Mask1_Rchannel_TextureAmountA", picture);
    }
}

} // namespace VantaClient
