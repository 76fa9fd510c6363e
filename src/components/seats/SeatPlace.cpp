/*
 * Moves one avatar onto a place of an object and off again, and settles who gets the place when
 * two want it. SitDown hangs the avatar under the person node and tweens it to that node's origin,
 * while GetUp and LetGo undo the hold. The versions for the local user wrap these and also stop
 * and restart the sending of its position. The list of icons on show is common to all places, so
 * one call hides them all.
 */
#include "components/seats/SeatPlace.h"

#include "avatar/body/CustomRoleController.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "config/tables/CfgManager.h"
#include "engine/animation/Animator.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/AiController.h"
#include "room/PlayerSync.h"
#include "room/SharedKeys.h"

#include <algorithm>

using ObjComponentConfig::UniversityActionData;
using Rests = VantaClient::CustomRoleController::Rests;

// Filled by Offer and emptied by HideOffers, whichever object the icons belong to.
PerWorld<List<Ref<ScreenUIIconSet2>>> SeatPlace::offered_;

SeatPlace::SeatPlace(const Shared<UniversityActionData>& what, Node& object, int number)
    : action(what ? what : Create<UniversityActionData>()),
      person(Create<Node>("person" + ToText(number), &object)),
      targets(Create<Node>("nodeParent", &object)) {
    person->SetLocalPosition(action->LocalPosition);
    person->SetLocalAngles(action->LocalRotate);
    for (const auto& part : action->allNodesData) {
        if (!part || !part->nodeStructInfo)
            continue;
        auto target = Create<Node>(ToText(part->animatorNodeType), targets);
        target->SetLocalPosition(part->nodeStructInfo->Positon);
        target->SetLocalAngles(part->nodeStructInfo->rotation);
    }
}

void SeatPlace::Offer() {
    icon->Group_Show();
    offered_->push_back(icon);
}
void SeatPlace::HideOffers() {
    // The list is emptied as it is taken, so an icon is hidden once per offer; icons that have
    // gone meanwhile are skipped.
    for (const auto& offer : std::exchange(*offered_, {}))
        if (offer)
            offer->Group_Hide();
}

bool SeatPlace::IsFor(const SharedBy& by) const {
    auto there = who ? who->Get<RoleBase>() : nullptr;
    if (!there || (by.IsOver() && there == OwnPlayer()))
        return true;
    // If "b" sits here and "a" asks within 3 seconds of b's sitting down, "a" gets the place,
    // because the smaller key wins; "c" is refused, and after 3 seconds so is "a". As each client
    // compares the same keys, the order in which the news arrives doesn't matter.
    return there->keyvalue == by.userId ||
           (there->keyvalue > by.userId && Clock::SinceStart() < since_ + AtOnce);
}

static bool IsStanding(const std::string& clip) {
    const auto* row = CfgManager::Instance().dicActionItem.Get(clip);
    // A clip that has no row in the table counts as not standing, so the body is rested on the
    // hips.
    return row && (*row)->action_pose == "1";
}

static void MoveBody(const RoleBase& role, Rests how) {
    Ref<Node> body = role.animator ? &role.animator->ThisNode() : nullptr;
    // When the animator sits on the avatar's own node there is no separate body to shift, and
    // moving that node would disturb the hop or the standing position.
    if (!body || body == Ref(&role.ThisNode()))
        return;
    engine::KillTweens(body); // from the last seat the body may still be on its way up
    engine::MoveLocalTo(body, VantaClient::CustomRoleController::Settle(how, *body), 0.3f,
                        engine::Ease::OutSine);
}

void SeatPlace::SitDown(RoleBase& role, float longest) {
    who = role.Get<PlayerSet>();
    since_ = Clock::SinceStart();
    role.SetEnableCharacterController(false);
    Ref<Node> node = &role.ThisNode();
    // Taken before the change of parent, as the hop starts moving the node right after.
    cameFrom = node->Position();
    node->SetParent(person);
    Vector3 from = node->LocalPosition();
    Quaternion turned = node->LocalRotation();
    // Only the level distance counts: 1 unit takes 0.2 seconds, 0.2 units are raised from 0.04 to
    // 0.1, and 3 units are cut from 0.6 to longest. So longest mustn't be below 0.1, or the bounds
    // of clamp are crossed.
    float seconds = std::clamp(0.2f * Vector2(from.x, from.z).Length(), 0.1f, longest);
    way_.Kill();
    way_ = engine::StartTween(node, seconds, [=](float t) {
        constexpr float Hop = 0.6f;
        // The straight way to the origin gets an arc on top, which is 0 at both ends and highest
        // at t = 0.5, with 0.6 * 0.25 = 0.15.
        node->SetLocalPosition(from * (1 - t) + Vector3::Up * (Hop * t * (1 - t)));
        node->SetLocalRotation(Quaternion::Slerp(turned, {}, t));
    });
    way_.SetEase(engine::Ease::InOutSine);
    if (!IsStanding(action->actionDesc)) // on a seat the body rests on the hips, not on the feet
        MoveBody(role, Rests::OnSeat);
    who->SetLaTargetPoint(targets, action->allNodesData);
}

void SeatPlace::GetUp(RoleBase& role, std::optional<Vector3> where) {
    way_.Kill();
    // Somebody must be in the place here, since who is used without a check.
    std::exchange(who, nullptr)->ClearIk();
    Node& node = role.ThisNode();
    Ref<Node> body = role.animator ? &role.animator->ThisNode() : nullptr;
    Vector3 seen = body ? body->Position() : Vector3();
    node.SetParent(nullptr);
    node.Persist();
    // Only the turn about the upright axis is kept, so an avatar from a tilted seat stands
    // straight.
    node.SetAngles({0, node.Angles().y, 0});
    node.SetLocalScale(Vector3::One * role.size);
    if (where)
        node.SetPosition(*where);
    if (body && body != Ref(&node)) {
        // The avatar's node has jumped to its new position; the body is put back where it was seen
        // and then glides after it.
        body->SetPosition(seen);
        MoveBody(role, Rests::OnFeet);
    }
    role.SetEnableCharacterController(true);
}

void SeatPlace::LetGo() {
    if (auto role = std::exchange(who, nullptr)->Get<RoleBase>())
        MoveBody(*role, Rests::OnFeet);
}

void SeatPlace::SitUserDown(float longest) {
    auto player = OwnPlayer();
    // Sending stops before the avatar is hung under the place, and GetUserUp starts it again once
    // the avatar stands.
    PlayerSync::Instance()->RemoveSyncPositionBase(player);
    SitDown(*player, longest);
    PoseUser();
}

void SeatPlace::PoseUser() const {
    auto player = OwnPlayer();
    auto play = [place = Ref<Node>(person), player](const Shared<engine::Clip>& clip) {
        // The user may have got up while the clip loaded.
        if (place && player->ThisNode().Parent() == place)
            PlayerController::GetInstance()->PlayerReserved(clip, ClipEnd::Stays);
    };
    if (auto clip = player->animator ? player->animator->FindClip(action->actionDesc) : nullptr)
        return play(clip); // every avatar has this clip already
    AiController::GetInstance()->AiPlayAni(action->actionDesc, {player, play});
}

void SeatPlace::GetUserUp(std::optional<Vector3> where) {
    auto player = OwnPlayer();
    GetUp(*player, where);
    PlayerSync::Instance()->AddSyncPosition(player);
    PlayerSync::Instance()->StartPush();
}
