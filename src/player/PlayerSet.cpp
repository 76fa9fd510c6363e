/*
 * Pulls an avatar's limbs to target nodes through one BodySolver, and keeps what it holds and uses
 * so that this can be stopped. AddHangPoint finds or makes the targets, SetLaTargetPoint only
 * finds them, and both pass them to Bind, which raises weights by tweens; ClearIk kills those and
 * lets go. LimbOf ties a part's number to its target name, bone and effector. Things and
 * components take themselves out of their container while they stop, so the loops that stop them
 * run over a copy or an exchanged container.
 */
#include "player/PlayerSet.h"

#include "components/fishing/FishingBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TypedComponent.h"
#include "components/lighting/HangPointRTC.h"
#include "components/seats/SeatComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/templates/Template.h"
#include "inventory/pets/PetManager.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/HandLamp.h"
#include "player/PlayerController.h"

DESCRIBE(PlayerSet, Behaviour)

using engine::BodySolver, engine::HumanBone;

namespace {

struct Limb {
    const char* target; // the name of the node that it goes to
    HumanBone bone;
    BodySolver::Effector BodySolver::* effector; // none for the head
};

// Parts count from 1 in the order of the rows: 1 gives the hips, 6 the right hand, 0 or 7 null.
// Callers take null as "no such limb", and the rows must keep the order of AnimatorNodeType.
const Limb* LimbOf(int part) {
    static constexpr Limb limbs[] = {{"BodyRoot", HumanBone::Hips, &BodySolver::body},
                                     {"HeadNode", HumanBone::Head, nullptr},
                                     {"FootLeftRoot", HumanBone::LeftFoot, &BodySolver::leftFoot},
                                     {"FootRight", HumanBone::RightFoot, &BodySolver::rightFoot},
                                     {"HandLeft", HumanBone::LeftHand, &BodySolver::leftHand},
                                     {"HandRight", HumanBone::RightHand, &BodySolver::rightHand}};
    return part >= 1 && part <= int(std::size(limbs)) ? &limbs[part - 1] : nullptr;
}

Ref<Node> BoneOf(const Node& avatar, HumanBone bone) {
    auto animator = avatar.GetBelow<engine::Animator>(Inactive::Include);
    return animator ? animator->Bone(bone) : nullptr;
}

// Two avatars at one object have targets of their own.
std::string TargetName(const Limb& limb, bool isAI) {
    return std::string(limb.target) + (isAI ? "_AI" : "");
}

} // namespace

void PlayerSet::Created() { Watcher::On(MessageTypes::SceneQuit, {this, &PlayerSet::SceneQuit}); }
void PlayerSet::Destroyed() {
    Watcher::Off(MessageTypes::SceneQuit, {this, &PlayerSet::SceneQuit});
}

// An avatar that sits on a thing is taken off, as it would be destroyed with the scene.
void PlayerSet::SceneQuit() {
    ThisNode().SetParent(nullptr);
    ThisNode().Persist();
}

// -- Limbs -------------------------------------------------------------------------------------------------------

BodySolver& PlayerSet::Solver() {
    // Switches the solver on each time, since ClearIk switches it off. Afterwards
    // `fullBodyBipedIK` is set, which Bind and BindHead rely on.
    if (!fullBodyBipedIK)
        fullBodyBipedIK = ThisNode().GetOrAdd<BodySolver>();
    fullBodyBipedIK->SetEnabled(true);
    return *fullBodyBipedIK;
}

void PlayerSet::AddHangPoint(bool isAI, const BindNodes& nodes, const Ref<Node>& parent,
                             bool isEditor) {
    for (const auto& node : nodes) {
        const Limb* limb = node && node->nodeStructInfo ? LimbOf(node->animatorNodeType) : nullptr;
        if (!limb)
            continue;
        std::string name = TargetName(*limb, isAI);
        auto target = parent->Find(name);
        if (!target)
            target = Create<Node>(name, parent);
        // RemovePoint only switches a target off, so one that is found again has to be switched
        // on.
        target->SetActive(true);
        target->SetLocalPosition(node->nodeStructInfo->Positon);
        target->SetLocalAngles(node->nodeStructInfo->rotation);
        if (isEditor)
            HangPointRTC::Mark(target, node->nodeStructInfo);
        Bind(node->animatorNodeType, target, *node->nodeStructInfo);
    }
}

// Looks the children up by number, so part 5 is "5" here and not "HandLeft". Their places stay as
// they are; only the weights come from `nodes`.
void PlayerSet::SetLaTargetPoint(const Ref<Node>& parent, const BindNodes& nodes) {
    for (const auto& node : nodes)
        if (auto target = node && node->nodeStructInfo
                              ? parent->Find(ToText(node->animatorNodeType))
                              : nullptr)
            Bind(node->animatorNodeType, target, *node->nodeStructInfo);
}

void PlayerSet::Bind(int part, const Ref<Node>& target, const NodeStructInfo& info) {
    const Limb* limb = LimbOf(part);
    if (!limb)
        return;
    if (!limb->effector)
        return BindHead(target, info);
    constexpr float seconds = 1;
    auto& effector = Solver().*limb->effector;
    effector.target = target;
    Fade(fullBodyBipedIK, effector.positionWeight, info.positionWeigth, seconds);
    // The hips are only pulled into place; their rotation weight is left alone.
    if (AnimatorNodeType(part) != AnimatorNodeType::Body)
        Fade(fullBodyBipedIK, effector.rotationWeight, info.rotateWeight, seconds);
}

void PlayerSet::BindHead(const Ref<Node>& target, const NodeStructInfo& info) {
    constexpr float seconds = 0.5f;
    auto head = target->GetOrAdd<engine::HeadEffector>();
    head->SetEnabled(true);
    head->SetSolver(&Solver());
    head->bodyWeight = 0.7f;
    head->bendWeight = 0.5f;
    // The component stays on the target, so it may still hold the bones of whoever was bound
    // before.
    head->bendBones.clear();
    Ref<Node> bone = fullBodyBipedIK->Bones()[HumanBone::Head];
    // Each bone goes in at the front, so the highest parent comes first: the shares end up as
    // 0.21, 0.45, 0.65, 0.87, the last for the bone next to the head. If the parents run out, the
    // list is shorter.
    for (float share : {0.87f, 0.65f, 0.45f, 0.21f}) { // from the neck down
        bone = bone ? bone->Parent() : nullptr;
        if (bone)
            head->bendBones.insert(head->bendBones.begin(), {bone, share});
    }
    Fade(head, head->positionWeight, info.positionWeigth, seconds);
    Fade(head, head->rotationWeight, info.rotateWeight, seconds);
}

// `weight` belongs to the owner, so the fade ends with it.
void PlayerSet::Fade(const Ref<Object>& owner, float& weight, float to, float seconds) {
    // Keyed by the weight's address, so a new fade replaces the old one instead of both writing to
    // it. Each fade starts from 0 again: with `to` = 0.2 the weight is 0.1 when `part` is 0.5, and
    // with `to` = 0 it stays 0 without a tween.
    tweens[&weight].Kill(); // the last target may not be reached yet
    weight = 0;
    if (to != 0)
        tweens[&weight] =
            engine::StartTween(owner, seconds, [&weight, to](float part) { weight = part * to; });
}

Shared<TargetBindNode> PlayerSet::CreatNode(AnimatorNodeType part, const Ref<Node>& parent) {
    const Limb* limb = LimbOf(int(part));
    auto bone = limb ? BoneOf(ThisNode(), limb->bone) : nullptr;
    if (!bone) {
        Log::Error(Format("root 为空---->{0}", std::string(EnumName(part))));
        return {};
    }
    auto node = Create<TargetBindNode>();
    node->animatorNodeType = int(part);
    node->nodeStructInfo = Create<NodeStructInfo>();
    // In the parent's space, as AddHangPoint sets it as a local position below the parent.
    node->nodeStructInfo->Positon = parent->PointToLocal(bone->Position());
    node->nodeStructInfo->rotation = bone->LocalAngles();
    node->nodeStructInfo->positionWeigth = 1;
    node->nodeStructInfo->rotateWeight = 0.2f;
    return node;
}

Ref<Node> PlayerSet::PointOf(bool isAI, const Ref<Node>& parent, AnimatorNodeType part) {
    const Limb* limb = LimbOf(int(part));
    return limb ? parent->Find(TargetName(*limb, isAI)) : nullptr;
}
void PlayerSet::RemovePoint(bool isAI, const Ref<Node>& parent, AnimatorNodeType part) {
    // The limb's effector still holds the target after this; ClearIK lets go of it.
    if (auto target = PointOf(isAI, parent, part))
        target->SetActive(false);
}

void PlayerSet::ClearIK(AnimatorNodeType part) {
    const Limb* limb = LimbOf(int(part));
    if (!limb || !fullBodyBipedIK)
        return;
    // Resets the target and both weights together. The head has no effector here, so its
    // HeadEffector loses the solver instead.
    if (limb->effector)
        (*fullBodyBipedIK).*limb->effector = {};
    else if (auto head = fullBodyBipedIK->head)
        head->SetSolver(nullptr);
}

void PlayerSet::ClearIk() {
    // Comes first, as a fade still running would raise a weight again after its limb was let go.
    for (auto& [weight, tween] : std::exchange(tweens, {}))
        tween.Kill();
    for (int part = int(AnimatorNodeType::Body); part <= int(AnimatorNodeType::HandRight); ++part)
        ClearIK(AnimatorNodeType(part));
    if (fullBodyBipedIK)
        fullBodyBipedIK->SetEnabled(false);
}

// -- Things in its hands -----------------------------------------------------------------------------------------

void PlayerSet::AddHold(int key, const Ref<TypedComponent>& thing, bool isAI) {
    if (!isAI) {
        BagToolCtr::GetInstance()->CleatList();
        PetManager::GetInstance()->FreeArms();
        Watcher::Dispatch(MessageTypes::FireworkOnQuit);
        Watcher::Dispatch(MessageTypes::OnClickExitProp); // a gun
        // The Ref is copied out because Stop erases the entry that `held` points to. Adding the
        // same thing again doesn't stop it.
        const auto* held = dataHoldComponent.Get(key);
        if (Ref<TypedComponent> before = held ? *held : nullptr; before && before != thing)
            before->Stop(); // it takes itself out of the map
    }
    // Written after that Stop, or the old thing would erase the new entry under the same key.
    dataHoldComponent[key] = thing;
}

void PlayerSet::RemoveHold(int key) { dataHoldComponent.erase(key); }

List<std::string> PlayerSet::RetHoldString() const {
    List<std::string> guids;
    for (const auto& [key, thing] : dataHoldComponent)
        if (thing && thing->selement())
            guids.push_back(thing->selement()->guid);
    return guids;
}

std::string PlayerSet::GetHoldObjGuid(int key) const {
    const auto* held = dataHoldComponent.Get(key);
    return held && *held && (*held)->selement() ? (*held)->selement()->guid : "";
}

// The map is emptied first, as a thing that stops takes itself out of it, and erasing during the
// loop would break the loop. As in AddHold, pets concern the user alone, so an avatar without a
// Player leaves them be.
void PlayerSet::ClearHold() {
    for (const auto& [key, thing] : std::exchange(dataHoldComponent, {}))
        if (thing)
            thing->Stop();
    if (Get<Player>())
        PetManager::GetInstance()->FreeArms();
}

void PlayerSet::FreeHands() {
    PutPropsAway();
    BagToolCtr::GetInstance()->FreeHand();
    if (auto hands = OwnPlayerSet())
        hands->ClearHold();
}

void PlayerSet::PutPropsAway() {
    using M = MessageTypes;
    for (const auto& event : {M::FireworkOnQuit, M::fishPickUpExitController, M::OnClickExitProp})
        Watcher::Dispatch(event);
}

Ref<Node> PlayerSet::HandLeftRoot() const { return BoneOf(ThisNode(), HumanBone::LeftHand); }
Ref<Node> PlayerSet::HandRightRoot() const { return BoneOf(ThisNode(), HumanBone::RightHand); }

void PlayerSet::AddHnadLight(bool on) {
    auto hand = HandRightRoot();
    if (!hand)
        return;
    auto lamp = hand->Find("deng");
    if (!lamp) {
        // Built at the first call, even for `on` = false, and kept for later ones. Find looks for
        // the name "deng", so without SetName a later call could miss this lamp and build another.
        lamp = engine::BuildTemplate("Model/deng", hand);
        lamp->SetName("deng");
        lamp->Add<HandLamp>();
        lamp->SetLocalPosition({-0.079f, 0.012f, -0.054f});
        lamp->SetLocalAngles({88.98f, 3.84f, 0});
    }
    lamp->SetActive(on);
}

// -- What it has begun to use ------------------------------------------------------------------------------------

void PlayerSet::AddIPriorityLoad(const Ref<TypedComponent>& component) {
    // A component entered twice would be stopped twice by EndAction.
    if (!m_myselfComExetu.Contains(component))
        m_myselfComExetu.push_back(component);
}
void PlayerSet::RemoveIPriorityLoad(const Ref<TypedComponent>& component) {
    m_myselfComExetu.Remove(component);
}

void PlayerSet::EndUseOf(const SceneElement& thing) {
    for (const auto& component : List(m_myselfComExetu)) // a copy, as each takes itself out
        if (component && component->selement() == &thing)
            component->Stop();
}

// Listeners come first, then the seat, then the components. ClearIk is last, so it also lets go of
// targets that were bound while those stopped.
void PlayerSet::EndAction() {
    actionEnds();
    if (seat)
        seat->ActionEndEvent(this);
    // Whatever is added during a Stop lands in the new, empty list and isn't ended here.
    for (const auto& component : std::exchange(m_myselfComExetu, {}))
        if (component)
            component->Stop();
    ClearIk();
}

Ref<PlayerSet> OwnPlayerSet() {
    auto player = OwnPlayer();
    return player ? player->Get<PlayerSet>() : nullptr;
}
