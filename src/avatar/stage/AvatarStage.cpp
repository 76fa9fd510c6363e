/*
 * Builds a small scene far from the world, has its camera draw into a texture and shows that in
 * this node's picture. ShowOwn, Show, ShowLook and ShowThing go through Begin, which cancels what
 * was asked before and clears the place, and then through Stand, which puts the new one there.
 * Avatars arrive later by callback, and one that is no longer wanted is destroyed on arrival.
 * role_ is set only for an avatar, who_ also for a thing, and both need scene_. Fingers and glides
 * move the eye through Look and the ground through Raise.
 */
#include "avatar/stage/AvatarStage.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/StageBackdrop.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "engine/draw/Bounds.h"
#include "engine/draw/Environment.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPainter.h"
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
    // The scene isn't below this node, so it has to be switched along with it by hand.
    if (scene_)
        scene_->SetActive(true);
}
void AvatarStage::Disabled() {
    if (scene_)
        scene_->SetActive(false);
}
// The stage survives changes of scene and hangs under nothing of this page, so it would stay
// behind without this.
void AvatarStage::Destroyed() { Clear(); }

// -- Who stands there --------------------------------------------------------------------------------------------

// Far from the world and from other stages. Its light is its own, whatever the room's is.
void AvatarStage::Begin() {
    // What is still loading or waiting to be asked again belongs to the one before. So does pose_,
    // or the next avatar would take the former's pose.
    asked_.Next();
    again_.End();
    pose_ = {};
    if (scene_) {
        // Asked before who_ goes, since IsFlat needs it. Raise comes after that, so the slant of a
        // flat thing isn't put back.
        const bool isMoved = offset_ != 0 || IsFlat(); // by fingers, or so that one sees it
        if (who_)
            Destroy(who_);
        who_ = nullptr;
        role_ = nullptr;
        if (isMoved)
            Raise(0);
        return;
    }
    static PerWorld<int> count;
    // Loading the prefab may change the current environment: the world's is kept aside, the
    // stage's is copied for its own camera, and then the world's is put back.
    Environment world = Environment::Now();
    scene_ = ConstantUtils::LoadResouces<Node>("Preview/CustomRoleScenePrefab", {});
    auto own = std::make_shared<Environment>(Environment::Now());
    Environment::Now() = world;
    scene_->Persist(); // a page may stay while scenes change
    scene_->SetLocalScale(Vector3::One);
    // Sixteen places in turn, 40 apart: the first stage stands at x = 40, the sixteenth at 0 and
    // the seventeenth at 40 again.
    scene_->SetPosition({float(*count = (*count + 1) % 16) * 40, -500, 0});
    GameTool::SetLayer(Layer, scene_);
    place_ = scene_->Find("modelPos");
    ground_ = scene_->Find("Set");
    ground_->SetLocalPosition({}); // below the feet
    slope_ = ground_->LocalAngles().x;
    offset_ = 0;

    auto eye = scene_->Find("RenderCamera");
    eye->SetActive(true);
    eye->SetLocalPosition(View().eye);
    camera_ = eye->Get<engine::Camera>();
    photo_ = scene_->Find("bj")->Get<StageBackdrop>();
    // See moves the photo along with the camera, so it waits until both are found.
    See({}, size);
    camera_->layers = 1 << Layer;
    camera_->surroundings = own;
    camera_->target = target_ = Create<engine::RenderTexture>(16, 16);
    Get<engine::Picture>()->SetTexture(target_);
    if (isPlain_)
        MakePlain();
    // Begin may run while this node is off; then Enabled shows the stage later.
    scene_->SetActive(IsRunning());
}

void AvatarStage::ShowColour(const engine::Fill& colour) {
    Get<engine::Picture>()->SetFill(colour);
    // This outlives Clear, so a stage that is built later is plain too.
    isPlain_ = true;
    if (scene_)
        MakePlain();
}

// The picture's own colour shows through.
void AvatarStage::MakePlain() {
    camera_->clear = engine::CameraClear::Colour;
    camera_->colour = {0, 0, 0, 0};
    camera_->hasEffects = false;
    for (const char* part : {"Set/Door", "Set/Land", "Set/Tree1", "Set/Tree2", "Set/Bush1",
                             "Set/Bush2", "Balloon", "Cloud"})
        scene_->Find(part)->SetActive(false);
}

void AvatarStage::Place(const std::string& place) {
    auto parts = engine::Split(place, ",");
    // Fewer than five numbers change nothing, except that an empty text stands for 0,0,0,0,1. With
    // "0,0.2,0,90,20" it is 0.2 up, turned by 90 and ten times as large, as the scale is held to
    // 10.
    if (!place_ || (parts.size() < 5 && !place.empty()))
        return;
    auto number = [&](std::size_t i) { return place.empty() ? 0 : engine::ToFloat(parts[i]); };
    place_->SetLocalPosition({number(0), number(1), number(2)});
    place_->SetLocalAngles({0, number(3), 0});
    place_->SetLocalScale(Vector3::One * (place.empty() ? 1 : std::clamp(number(4), 0.1f, 10.0f)));
}

void AvatarStage::Clear() {
    asked_.Next();
    again_.End();
    role_ = nullptr;
    who_ = nullptr;
    if (!scene_)
        return;
    if (auto picture = Get<engine::Picture>())
        picture->SetTexture({});
    Destroy(target_); // the camera may have gone before, when all ends
    Destroy(std::exchange(scene_, nullptr));
}

void AvatarStage::Stand(const Ref<Node>& who) {
    who_ = who;
    who->SetParent(place_, Keep::LocalPlace);
    who->SetLocalPosition({});
    who->SetLocalScale(Vector3::One);
    who->SetLocalAngles({0, 180, 0});
    GameTool::SetLayer(Layer, who);
}

bool AvatarStage::Take(const Ref<Node>& avatar) {
    role_ =
        avatar ? avatar->GetBelow<VantaClient::CustomRoleController>(Inactive::Include) : nullptr;
    if (!role_)
        return false;
    Stand(avatar);
    role_->SetEnabled(true);
    if (auto look = role_->Get<RoleHeadLookAt>())
        look->StandOn(*scene_);
    Rest();
    auto top = role_->GetBonePos("Bip001 HeadNub");
    // From the feet to the end of the head bone; OnTap uses it as the height that can be tapped.
    // 1.7 serves for a body without that bone.
    height_ = top ? (top->Position() - avatar->Position()).Length() : 1.7f;
    return true;
}

void AvatarStage::Rest() {
    ExpressionManager::Instance()->StopExpression(who_);
    role_->PlayCustomRoleAni();
    ExpressionManager::Instance()->Blink(who_);
}

void AvatarStage::ShowOwn(const Callback<bool>& done) {
    Begin();
    // isWanted is taken after Begin, so it belongs to this request, and a later Begin or Clear
    // turns it false. An avatar that comes after that must not push out the newer one.
    auto built = [=, this, isWanted = asked_.StillWanted()](const Ref<Node>& avatar) {
        if (!isWanted())
            return Destroy(avatar);
        bool isThere = Take(avatar);
        if (isThere)
            ShowStyle();
        done(isThere);
    };
    CustomManager::Instance()->CreatePlayer({this, built}, {},
                                            {this, [=](const Json&) { done(false); }});
}

void AvatarStage::Show(const std::string& userId, int gender, const std::string& wear,
                       const Callback<bool>& done) {
    auto built = [=, this](bool isThere) {
        // Avatar and style come in either order. If the style isn't known yet, AskStyle's answer
        // runs the pose itself.
        pose_();
        done(isThere);
    };
    // This comes first: its Begin empties pose_, and would cancel the question for the style if
    // that had been asked already.
    ShowLook(gender, wear, {}, {this, built});
    AskStyle(userId);
}

void AvatarStage::AskStyle(const std::string& userId) {
    auto style = [this] {
        const auto& other = CustomManager::Instance()->other;
        if (isPlain_)
            return;
        pose_ = [this, set = other.modelSet] { CustomManager::Instance()->TakePose(role_, set); };
        pose_(); // they may be there before it is known
        CustomManager::ShowBackdrop(other, scene_);
    };
    CustomManager::Instance()->GetOtherUserInfo(userId, asked_.IfWanted(style),
                                                Again([=, this] { AskStyle(userId); }));
}

// Asks again after a refusal: until then the avatar of before stays there, which the user didn't choose.
Callback<Json> AvatarStage::Again(const std::function<void()>& ask) {
    return asked_.IfWanted([=, this](const Json& refusal) {
        const bool hasGivenUp = refusal.IsNull(); // no answer: the user was asked
        if (!isPlain_ && !hasGivenUp)
            again_.Later({this, ask});
    });
}

void AvatarStage::ShowLook(int gender, const std::string& wear, const VantaClient::RoleBuild& build,
                           const Callback<bool>& done) {
    Begin();
    auto built = [=, this, isWanted = asked_.StillWanted()](const Ref<Node>& avatar) {
        if (!isWanted())
            return Destroy(avatar);
        done(Take(avatar));
    };
    CustomManager::Instance()->CreatePlayer(gender, {this, built}, wear, build);
}

// It turns about its own middle, wherever its model has that.
void AvatarStage::ShowThing(const Ref<Node>& thing) {
    // Measured unturned at the world's origin, so that the numbers of the box can serve as they
    // are for the place below the holder.
    thing->SetPosition({});
    thing->SetRotation({});
    const engine::Box all = engine::BoundsOf(*thing);
    const Vector3 middle = all.Centre(), extent = all.Size();

    Begin();
    auto holder = Create<Node>("Thing");
    Stand(holder);
    thing->SetParent(holder, Keep::LocalPlace);
    GameTool::SetLayer(Layer, thing);
    if (all.IsEmpty())
        return;
    // What moves has bounds with room for that, and stands on its own ground.
    const bool moves = bool(thing->GetBelow<engine::SkinnedMeshRenderer>());
    // With low.y = -0.2 a moving model isn't lifted, while a rigid thing is lifted by 0.2 to lie
    // on the ground.
    const float ground = moves ? std::max(all.low.y, 0.0f) : all.low.y;
    thing->SetLocalPosition({-middle.x, -ground, -middle.z});
    constexpr float Wide = 1.1f, High = 1.5f;
    // The diagonal of its ground plan, so that it fits however it is turned. A thing of 3 by 4
    // that is 1 high has 5 across: the scale is min(0.22, 1.5) = 0.22, height_ becomes 0.22, and
    // IsFlat has it slanted.
    float across = std::max(std::hypot(extent.x, extent.z), 0.01f);
    float scale = std::min(Wide / across, High / std::max(extent.y, 0.01f));
    holder->SetLocalScale(Vector3::One * scale);
    holder->SetLocalAngles({0, ThingsFacing, 0});
    height_ = extent.y * scale;
    if (IsFlat())
        Raise(0);
}

void AvatarStage::ShowStyle() {
    auto style = [this] {
        const auto& own = CustomManager::Instance()->own;
        if (!role_ || isPlain_)
            return;
        CustomManager::ShowBackdrop(own, scene_);
        Rest(); // they may have chosen none
        CustomManager::Instance()->TakePose(role_, own.modelSet);
    };
    CustomManager::Instance()->GetUserInfo(asked_.IfWanted(style), {},
                                           Again([this] { ShowStyle(); }));
}

// -- How it is seen ----------------------------------------------------------------------------------------------

void AvatarStage::LateFrame() {
    if (!scene_)
        return;
    const bool isSeen = engine::CanvasPainter::IsSeen(*Get<engine::Picture>());
    if (isSeen != camera_->IsEnabled()) {
        camera_->SetEnabled(isSeen);
        scene_->Find("Sun")->SetActive(isSeen); // or it would shine on what hides this page
    }
    Vector2 wanted = ThisNode().Rectangle().Size();
    int width = std::max(1, int(wanted.x)), height = std::max(1, int(wanted.y));
    if (target_->Width() == width && target_->Height() == height)
        return;
    target_->Resize(width, height);
    photo_->Fill(float(width) / float(height));
}

Vector2 AvatarStage::Aside() const {
    Vector3 eye = camera_->ThisNode().LocalPosition();
    return {eye.x, eye.y - EyeHeight};
}

Vector2 AvatarStage::PlaceOf(Vector3 world) const {
    Vector3 place = camera_->WorldToViewport(world);
    Vector2 all = ThisNode().Rectangle().Size();
    return {(place.x - 0.5f) * all.x, (place.y - 0.5f) * all.y};
}

// -- Fingers -----------------------------------------------------------------------------------------------------

void AvatarStage::Turn(Vector2 way) {
    if (!who_)
        return;
    who_->SetLocalRotation(who_->LocalRotation() *
                           Quaternion::FromAxis(Vector3::Up, way.x / -1.5f));
    if (way.y == 0)
        return;
    // With a pull from -0.8 to 0.5, an offset of 0.4 and a way of 200 make 0.6, which is held to
    // 0.5. A pull of zero holds it at 0.
    Raise(std::clamp(offset_ + way.y / 1000, pull_.x, pull_.y));
}

// Of a carpet one would see nothing but its edge.
bool AvatarStage::IsFlat() const { return who_ && !role_ && height_ < 0.25f; }

// Far down one sees them from above, and what is flat always. The ground on which they stand goes with them.
void AvatarStage::Raise(float offset) {
    constexpr float Tilts = 0.3f;
    offset_ = offset;
    // The tilt begins 0.3 above the lowest pull, but not above 0. With a pull down to -0.8 that is
    // at -0.5: an offset of -0.6 tilts by -20, and -0.8 by -60, which is the most.
    const float below = std::min(offset - std::min(pull_.x + Tilts, 0.f), 0.f),
                tilt = 200 * std::max(below, -Tilts);
    constexpr float Aslant = -30;
    place_->SetLocalPosition({0, offset, 0});
    place_->SetLocalAngles({IsFlat() ? Aslant + tilt : tilt, 0, 0});
    ground_->SetLocalPosition({0, offset, 0});
    ground_->SetLocalAngles({(IsFlat() ? Aslant : slope_) + tilt, 0, 0});
}

// A photo behind them fills what is seen.
void AvatarStage::Look(Vector3 eye, float seen) {
    camera_->size = seen;
    camera_->ThisNode().SetLocalPosition(eye);
    Node& photo = photo_->ThisNode();
    photo.SetLocalPosition({eye.x, eye.y, photo.LocalPosition().z});
    photo.SetLocalScale(Vector3::One * (0.2f * seen));
}

void AvatarStage::See(Vector2 aside, float seen) {
    // A glide that still runs would overwrite this with its next step.
    glide_.Kill();
    Look({aside.x, EyeHeight + aside.y, camera_->ThisNode().LocalPosition().z}, seen);
}

void AvatarStage::SeeAll() {
    if (!scene_)
        return;
    if (who_)
        who_->SetLocalAngles({0, role_ ? 180.0f : ThingsFacing, 0});
    if (offset_ != 0)
        Raise(0);
    camera_->ThisNode().SetLocalAngles({});
    See({}, size);
}

void AvatarStage::GlideTo(const View& view) {
    if (!scene_)
        return;
    // Stopped before the start values are read, so that a new glide goes on from where the old one
    // had come.
    glide_.Kill();
    pull_ = view.pull;
    Node& eye = camera_->ThisNode();
    auto go = [=, this, from = eye.LocalPosition(), turned = eye.LocalRotation(),
               seen = camera_->size, who = who_, offset = offset_,
               stood = who_ ? who_->LocalRotation() : Quaternion()](float t) {
        if (!camera_)
            return;
        // When somebody else has come meanwhile, only the eye glides on. An offset of 0.4 is 0.2
        // at half time and 0 at the end.
        if (view.facing && who && who == who_) {
            who->SetLocalRotation(
                engine::Mix(stood, Quaternion::FromAngles({0, *view.facing, 0}), t));
            Raise(offset * (1 - t));
        }
        Look(engine::Mix(from, view.eye, t), engine::Mix(seen, view.seen, t));
        camera_->ThisNode().SetLocalRotation(
            engine::Mix(turned, Quaternion::FromAngles(view.angles), t));
    };
    glide_ = engine::StartTween(camera_, 0.3f, go);
}

void AvatarStage::AddRoomForHat(View& view) const {
    constexpr float Half = 0.12f; // of what the tallest one needs
    auto wardrobe = role_ ? role_->Get<VantaClient::CombineSkinMesh>() : nullptr;
    if (!wardrobe || !wardrobe->Wanted().contains(VantaClient::ClothType::Toushi))
        return;
    // Both grow by the same amount, so the lower edge stays: 0.92 - 1.25 and 1.04 - 1.37 both give
    // -0.33, while the upper edge rises from 2.17 to 2.41.
    view.eye.y += Half;
    view.seen += Half;
}

void AvatarStage::Zoom(float factor) {
    // A factor of 2 halves what is seen, from 1.25 to 0.625, about the same middle.
    if (scene_ && pull_ != Vector2::Zero)
        See(Aside(), std::clamp(camera_->size / factor, 0.17f, 2.5f));
}

void AvatarStage::LookAside(Vector2 way) {
    if (!scene_ || pull_ == Vector2::Zero)
        return;
    // The eye goes against the fingers, so that the picture goes with them: 100 to the right moves
    // it 0.1 to the left. The limits for y count from EyeHeight.
    Vector2 aside = Aside() - way / 1000;
    See({std::clamp(aside.x, -0.22f, 0.22f), std::clamp(aside.y, -1.3f, 1.0f)}, camera_->size);
}

void AvatarStage::OnTap(Vector2 pixel) {
    if (!role_)
        return;
    Vector2 at =
        engine::Canvas::ToLocal(ThisNode(), pixel) - ThisNode().Rectangle().Area().Centre();
    // What counts as the avatar is an upright box, 0.7 wide and height_ tall, that stands where
    // the role's parent node is.
    Vector3 feet = role_->ThisNode().Parent()->Position();
    Vector2 from = PlaceOf(feet - Vector3{0.35f, 0, 0}),
            to = PlaceOf(feet + Vector3{0.35f, height_, 0});
    if (at.x > from.x && at.x < to.x && at.y > from.y && at.y < to.y)
        tapped();
}
