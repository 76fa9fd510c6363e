#include "tour/pages/WorldPage.h"

#include "engine/animation/Animator.h"
#include "engine/animation/ContactShadow.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/files/Content.h"
#include "engine/gfx/TextureImage.h"
#include "engine/models/Model.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"

using engine::Animator, engine::AnimatorGraph, engine::SkinnedMeshRenderer;

DESCRIBE(WorldPagePerson, Behaviour, FIELDS(mBody, mClothes, mColours, mFace, mDoes, mFrom, mWay))
DESCRIBE(WorldPageCamera, Behaviour, FIELDS(mWhom, mBeside))

constexpr float Pace = 2; // of the clip `walk`

// What a piece of clothing takes the place of, by a part of its name, and where its mask goes.
struct PartOfBody {
    std::string_view sign, instead, mask;
};
constexpr PartOfBody PartsOfBody[] = {
    {"toufa", "defaultToufa", ""},
    {"_top", "defaultShangyi", "_ClothMask1"},
    {"_dr", "defaultShangyi", "_ClothMask1"},
    {"_dr", "defaultXiazhuang", ""},
    {"_btm", "defaultXiazhuang", "_ClothMask2"},
    {"_sh", "defaultXiezi", "_ClothMask3"},
};

void WorldPagePerson::Created() {
    auto body = mBody->Build(&ThisNode());
    for (const auto& clothes : mClothes)
        Wear(*clothes, *body);
    for (const auto& renderer : body->GetAllBelow<SkinnedMeshRenderer>()) {
        for (const auto& material : renderer->OwnMaterials()) {
            if (auto colour = mColours.find(material->Name()); colour != mColours.end())
                material->SetColour("_BaseColor", colour->second);
            if (material->Name() == "fe_body" || material->Name() == "fe_head_new")
                material->SetFloat("_Glow", 1);
        }
        for (const auto& [shape, weight] : mFace)
            if (int number = renderer->GetMesh()->FindBlendShape(shape); number >= 0)
                renderer->SetBlendWeight(number, weight);
    }
    if (auto foot = body->Find("jiao_P")) // for open shoes
        foot->SetActive(false);
    body->Add<engine::ContactShadow>();
    auto animator = body->Add<Animator>();
    animator->SetGraph(*engine::FindAsset<AnimatorGraph>("person"));
    animator->SetBones(*engine::FindAsset<engine::Skeleton>("person-bones"));
    std::string does = mWay.empty() ? mDoes : "walk";
    if (!animator->HasState(does)) {
        animator->SetClip("reserved", *engine::FindClip("models/clips/" + does));
        does = "reserved";
    }
    animator->Play(does, 0, mFrom);
    if (!mWay.empty()) {
        mMover = ThisNode().Add<engine::CharacterController>();
        mMover->SetCentre({0, 0.85f, 0});
        mMover->SetSize(0.25f, 1.7f);
    }
}

void WorldPagePerson::Wear(const engine::Model& clothes, Node& body) {
    auto worn = clothes.Build(&body);
    for (const auto& renderer : worn->GetAllBelow<SkinnedMeshRenderer>()) {
        std::vector<Ref<Node>> bones;
        for (const auto& bone : renderer->Bones())
            bones.push_back(body.FindDeep(bone->Name()));
        renderer->SetBones(std::move(bones));
    }
    auto skin = body.Find("body")->Get<SkinnedMeshRenderer>()->OwnMaterial();
    skin->SetShader(engine::Shader::Find("person"));
    for (const PartOfBody& part : PartsOfBody) {
        if (clothes.Name().find(part.sign) == std::string::npos)
            continue;
        body.Find(part.instead)->SetActive(false);
        if (part.mask.empty())
            continue;
        auto file = engine::Content::Read(clothes.Name() + "_mask.png");
        auto mask = file ? engine::Image::Decode(*file) : engine::Failure(file.error());
        if (!mask)
            throw Error(mask.error());
        mMasks.push_back(engine::MakeTexture(*mask));
        skin->SetTexture(part.mask, mMasks.back());
    }
}

void WorldPagePerson::Destroyed() {
    for (const auto& mask : mMasks)
        Destroy(mask);
}

void WorldPagePerson::PerFrame() {
    if (mWay.empty())
        return;
    Node& node = ThisNode();
    Vector3 way = mWay[mNext] - node.Position();
    way.y = 0;
    if (way.Length() < 0.2f)
        mNext = (mNext + 1) % int(mWay.size());
    float time = Clock::FrameTime();
    node.SetRotation(Quaternion::Slerp(node.Rotation(), Quaternion::LookAlong(way), 6 * time));
    mMover->Move((node.Forward() * Pace + Vector3::Down) * time);
}

void WorldPageCamera::LateFrame() { ThisNode().SetPosition(mWhom->Position() + mBeside); }
