#include "avatar/stage/AvatarStage.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "engine/draw/Environment.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/PaintFingerController.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(AvatarStage, Behaviour, FIELDS(size))

using engine::Environment;

constexpr int Layer = engine::Layers::UI; // that no camera of the world sees
constexpr float EyeHeight = 0.92f;

void AvatarStage::Created() {
    auto fingers = ThisNode().GetOrAdd<PaintFingerController>();
    fingers->SingleFingerMoveAction = {this, &AvatarStage::Turn};
    fingers->DoubleFingerScaleAction = {this, &AvatarStage::Zoom};
    fingers->DoubleFingerMoveAction = {this, &AvatarStage::LookAside};
    fingers->SingleFingerClickAction = {this, &AvatarStage::OnTap};
}
void AvatarStage::Enabled() {
    if (scene_)
        scene_->SetActive(true);
}
void AvatarStage::Disabled() {
    if (scene_)
        scene_->SetActive(false);
}
void AvatarStage::Destroyed() { Clear(); }

// -- Who stands there --------------------------------------------------------------------------------------------

// Far from the world and from other stages. Its light is its own, whatever the room's is.
void AvatarStage::Begin() {
    ++asked_;
    if (scene_) {
        if (role_)
            Destroy(role_->ThisNode().Parent());
        role_ = nullptr;
        return;
    }
    static PerWorld<int> count;
    Environment world = Environment::Now();
    scene_ = ConstantUtils::LoadResouces<Node>("Preview/CustomRoleScenePrefab", {});
    auto own = std::make_shared<Environment>(Environment::Now());
    Environment::Now() = world;
    scene_->Persist(); // a page may stay while scenes change
    scene_->SetLocalScale(Vector3::One);
    scene_->SetPosition({float(*count = (*count + 1) % 16) * 40, -500, 0});
    GameTool::SetLayer(Layer, scene_);
    place_ = scene_->Find("modelPos");
    scene_->Find("Set")->SetLocalPosition({}); // below the feet
    offset_ = 0;

    auto eye = scene_->Find("RenderCamera");
    eye->SetActive(true);
    eye->SetLocalPosition({0, EyeHeight, -6.5f});
    camera_ = eye->Get<engine::Camera>();
    camera_->size = size;
    camera_->layers = 1 << Layer;
    camera_->surroundings = own;
    camera_->target = Create<engine::RenderTexture>(16, 16);
    Get<engine::Picture>()->SetTexture(camera_->target);
    scene_->SetActive(ThisNode().IsActive());
}

void AvatarStage::Clear() {
    ++asked_;
    role_ = nullptr;
    if (!scene_)
        return;
    if (auto picture = Get<engine::Picture>())
        picture->SetTexture({});
    Destroy(camera_->target);
    Destroy(std::exchange(scene_, nullptr));
}

bool AvatarStage::Take(const Ref<Node>& avatar, int asked) {
    role_ =
        avatar ? avatar->GetBelow<VantaClient::CustomRoleController>(Inactive::Include) : nullptr;
    if (!role_ || asked != asked_)
        return false;
    avatar->SetParent(place_, Keep::LocalPlace);
    avatar->SetLocalPosition({});
    avatar->SetLocalScale(Vector3::One);
    avatar->SetLocalAngles({0, 180, 0});
    GameTool::SetLayer(Layer, avatar);
    role_->SetEnabled(true);
    if (auto look = role_->Get<RoleHeadLookAt>())
        look->SetEnabled(true);
    role_->PlayCustomRoleAni();
    ExpressionManager::Instance()->Blink(avatar);
    auto top = role_->GetBonePos("Bip001 HeadNub");
    height_ = top ? (top->Position() - avatar->Position()).Length() : 1.7f;
    return true;
}

void AvatarStage::ShowOwn(const Callback<bool>& done) {
    Begin();
    auto built = [=, this, asked = asked_](const Ref<Node>& avatar) {
        if (asked != asked_)
            return Destroy(avatar);
        bool isThere = Take(avatar, asked);
        if (isThere)
            ShowStyle();
        done(isThere);
    };
    CustomManager::Instance()->CreatePlayer({this, built}, {},
                                            {this, [=](const Json&) { done(false); }});
}

void AvatarStage::Show(const std::string& userId, int gender, const std::string& wear,
                       const Callback<bool>& done) {
    Begin();
    auto built = [=, this, asked = asked_](const Ref<Node>& avatar) {
        if (asked != asked_)
            return Destroy(avatar);
        done(Take(avatar, asked));
    };
    CustomManager::Instance()->CreatePlayer(gender, {this, built}, wear);
    auto style = [this, asked = asked_] {
        const auto& other = CustomManager::Instance()->other;
        if (asked != asked_)
            return;
        if (!other.Bg3DName.empty())
            CustomManager::ChangeOther3DBg(other.Bg3DName, scene_);
        else if (other.modelSet)
            CustomManager::ChangeOtherBg(other.modelSet->bgpath, scene_);
    };
    CustomManager::Instance()->GetOtherUserInfo(userId, {this, style});
}

void AvatarStage::ShowStyle() {
    auto style = [this, asked = asked_] {
        const auto& own = CustomManager::Instance()->own;
        if (asked != asked_ || !role_)
            return;
        if (!own.Bg3DName.empty())
            return CustomManager::ChangeOther3DBg(own.Bg3DName, scene_);
        if (!own.modelSet)
            return;
        CustomManager::ChangeOtherBg(own.modelSet->bgpath, scene_);
        auto pose = Create<ElementListData>();
        pose->prefab_name = own.modelSet->anipath;
        pose->element_name = own.modelSet->expressname;
        pose->extradata = own.modelSet->expressdetail;
        if (!pose->prefab_name.empty() || !pose->extradata.empty())
            CustomManager::Instance()->ChangeAni(pose, role_);
    };
    CustomManager::Instance()->GetUserInfo({this, style});
}

// -- How it is seen ----------------------------------------------------------------------------------------------

void AvatarStage::LateFrame() {
    if (!scene_)
        return;
    Vector2 wanted = ThisNode().Rectangle().Size();
    int width = std::max(1, int(wanted.x)), height = std::max(1, int(wanted.y));
    if (camera_->target->Width() != width || camera_->target->Height() != height)
        camera_->target->Resize(width, height);
}

Vector2 AvatarStage::PlaceOf(Vector3 world) const {
    Vector3 place = camera_->WorldToViewport(world);
    Vector2 all = ThisNode().Rectangle().Size();
    return {(place.x - 0.5f) * all.x, (place.y - 0.5f) * all.y};
}

Vector2 AvatarStage::HeadPlace() const {
    return role_ ? PlaceOf(role_->ThisNode().Parent()->Position() + Vector3{0, height_, 0})
                 : Vector2();
}

// -- Fingers -----------------------------------------------------------------------------------------------------

void AvatarStage::Turn(Vector2 way) {
    if (!role_)
        return;
    role_->RotateSelf(way.x);
    if (way.y == 0)
        return;
    offset_ = std::clamp(offset_ + way.y / 1000, -0.8f, 0.5f);
    place_->SetLocalPosition({0, offset_, 0});
    place_->SetLocalAngles({200 * std::clamp(offset_ + 0.5f, -0.3f, 0.0f), 0, 0});
}

void AvatarStage::Zoom(float factor) {
    if (!scene_)
        return;
    camera_->size = std::clamp(camera_->size / factor, 0.17f, 2.5f);
    scene_->Find("bj")->SetLocalScale(Vector3::One * (0.2f * camera_->size));
}

void AvatarStage::LookAside(Vector2 way) {
    if (!scene_)
        return;
    Node& eye = camera_->ThisNode();
    Vector3 now = eye.LocalPosition();
    float x = std::clamp(now.x - way.x / 1000, -0.22f, 0.22f);
    float y = std::clamp(now.y - EyeHeight - way.y / 1000, -1.3f, 1.0f);
    eye.SetLocalPosition({x, EyeHeight + y, now.z});
    Node& behind = *scene_->Find("bj");
    behind.SetLocalPosition({x, y, behind.LocalPosition().z});
}

void AvatarStage::OnTap(Vector2 pixel) {
    if (!role_)
        return;
    Vector2 at =
        engine::Canvas::ToLocal(ThisNode(), pixel) - ThisNode().Rectangle().Area().Centre();
    Vector3 feet = role_->ThisNode().Parent()->Position();
    Vector2 from = PlaceOf(feet - Vector3{0.35f, 0, 0}),
            to = PlaceOf(feet + Vector3{0.35f, height_, 0});
    if (at.x > from.x && at.x < to.x && at.y > from.y && at.y < to.y)
        tapped();
}
