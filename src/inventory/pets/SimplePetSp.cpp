#include "inventory/pets/SimplePetSp.h"

#include "assets/download/Fetch.h"
#include "config/tables/rows/ThingRows.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "inventory/pets/PetArms.h"
#include "inventory/pets/PetUnderName.h"
#include "inventory/pets/SimplePetMgr.h"
#include "player/ShownFrom.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

namespace SimplePet {

DESCRIBE(SimplePetSp, Behaviour)
DESCRIBE(SimplePetAni, Behaviour, METHODS(JumpStart, JumpFall, JumpEnd))

void SimplePetSp::SetData(const std::string& userId, const Shared<CFG_Vantor_pets>& row) {
    uid = userId;
    tuning = SimplePetTuning::Read(row->pets_extend);
    for (const auto& collider : ThisNode().GetAllBelow<engine::Collider>(Inactive::Include))
        Destroy(collider); // or people would stumble over it
    ani = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    if (ani)
        ani->ThisNode().GetOrAdd<SimplePetAni>()->SetSp(this);
    if (auto owner = AiController::GetInstance()->GetAi(uid))
        ThisNode().SetPosition(owner->ThisNode().Position() +
                               Vector3{tuning.disFolV.x, 0, tuning.disFolV.z});
    PlayAniSetInt(PetGait::Stay);
    ShowEffect();
}

void SimplePetSp::Des() {
    if (auto owner = AiController::GetInstance()->GetAi(uid))
        HoldInArms(*owner, false);
    SimplePetMgr::GetInstance()->ReMove(this);
    Destroy(&ThisNode());
}

// -- How it looks -------------------------------------------------------------------------------------------------------

void SimplePetSp::PlayAniSetInt(PetGait gait) {
    anitype = gait;
    if (ani)
        ani->SetFloat("anitype", float(gait));
}
void SimplePetSp::AniSpeedChange(float speed) {
    if (ani)
        ani->speed = speed;
}

void SimplePetSp::ShowEffect() {
    if (std::exchange(hasCreateEffect, true))
        return;
    auto show = [this](const Ref<Node>& effect) {
        if (effect)
            effect->SetLocalPosition(tuning.fxPos);
    };
    FetchCopy(tuning.fxName, DownType::SceneDef, {this, show}, &ThisNode());
}

// -- Somebody else's ----------------------------------------------------------------------------------------------------

void SimplePetSp::SetOtherData(const PetPose& told) {
    constexpr float Jump = 5; // nobody runs that far from one message to the next
    Pose pose{told.position, Quaternion::FromAngles(told.angles)};
    bool isNear = isTold_ && (told.position - ThisNode().Position()).Length() < Jump;
    from_ = isNear ? Pose{ThisNode().Position(), ThisNode().Rotation()} : pose;
    to_ = pose;
    isTold_ = isNews_ = true;
    elapsed_ = silence_ = 0;
    PlayAniSetInt(PetGait(std::clamp(told.anitype, 0, int(PetGait::Jump))));
}

// As fast as the messages come, some ten a second.
void SimplePetSp::Glide(float time) {
    constexpr float Interval = 0.12f;
    if (!isTold_)
        return;
    elapsed_ += time;
    float way = std::min(elapsed_ / Interval, 1.f);
    ThisNode().SetPosition(Vector3::Lerp(from_.position, to_.position, way));
    ThisNode().SetRotation(Quaternion::Slerp(from_.rotation, to_.rotation, way));
    constexpr float Slowest = 0.5f, Fastest = 2.5f;
    float speed = (to_.position - from_.position).Length() / Interval * tuning.runaniSpeed;
    AniSpeedChange(anitype == PetGait::Run ? std::clamp(speed, Slowest, Fastest) : 1);
    silence_ += time;
    if (anitype == PetGait::Run && silence_ > 1) // the message that it has stopped was lost
        PlayAniSetInt(PetGait::Stay);
}

// Where its owner has it, seen from them. Their newest place counts, since they are shown a moment late.
std::optional<SimplePetSp::Pose> SimplePetSp::InHands(const Ai& owner) const {
    constexpr float Near = 0.6f, Above = 0.35f;
    auto place = owner.NewestPlace();
    if (!place)
        return std::nullopt;
    const Quaternion back = place->second.Inverse();
    Vector3 way = back * (to_.position - place->first);
    if (way.y < Above || Vector2(way.x, way.z).Length() > Near)
        return std::nullopt;
    return Pose{way, back * to_.rotation};
}

void SimplePetSp::GoAlong(const Ai& owner, float time) {
    constexpr float Comes = 12; // of the way in a second
    const Node& avatar = owner.ThisNode();
    const Quaternion back = avatar.Rotation().Inverse();
    if (!holds_)
        holds_ =
            Pose{back * (ThisNode().Position() - avatar.Position()), back * ThisNode().Rotation()};
    const float part = std::min(Comes * time, 1.f);
    holds_->position = Vector3::Lerp(holds_->position, held_->position, part);
    holds_->rotation = Quaternion::Slerp(holds_->rotation, held_->rotation, part);
    ThisNode().SetPosition(avatar.Position() + avatar.Rotation() * holds_->position);
    ThisNode().SetRotation(avatar.Rotation() * holds_->rotation);
}

// By now its owner is where they are in this frame.
void SimplePetSp::LateFrame() {
    auto owner = isTold_ ? AiController::GetInstance()->GetAi(uid) : nullptr;
    if (!owner)
        return;
    if (std::exchange(isNews_, false))
        held_ = InHands(*owner);
    if (held_)
        GoAlong(*owner, engine::Clock::FrameTime());
    else
        holds_.reset();
    ShowLike(*owner);
    HoldInArms(*owner, IsInArms(*owner));
}

// Not on their head, nor while they pick it up or put it down, which is a clip for all of them.
bool SimplePetSp::IsInArms(const Ai& owner) const {
    auto head = held_ && owner.animator ? owner.animator->Bone(engine::HumanBone::Head) : nullptr;
    return head && ThisNode().Position().y < head->Position().y &&
           !owner.curClipname.contains("PickUp") && !owner.curClipname.contains("PutDown");
}

// Whoever is close to the camera dissolves, and the pet on their head with them: see RoleBase::HideFrom.
void SimplePetSp::ShowLike(const Ai& owner) {
    const float shown = held_ ? owner.Shown() : 1;
    if (std::exchange(shown_, shown) != 1 || shown != 1)
        SetShown(ThisNode(), shown);
}

// It is seen as long as its owner is.
void SimplePetSp::PerFrame() {
    Glide(engine::Clock::FrameTime());
    auto owner = AiController::GetInstance()->GetAi(uid);
    if (ani)
        ani->ThisNode().SetActive(owner && owner->ThisNode().IsActive() && !owner->IsLeftOut());
    if (owner)
        ThisNode().GetOrAdd<PetUnderName>()->SetOwner(&owner->ThisNode());
}

} // namespace SimplePet
