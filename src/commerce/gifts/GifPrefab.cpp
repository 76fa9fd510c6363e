/*
 * Places the effect of a gift in the scene, moves it and gives it back to the pool. SetData
 * prepares it and, for two of the gift types, has Place put it before the giver; PerFrame then
 * counts its time down and lets it fly to the receiver, or rise once they are gone. Whether time
 * runs out or the gift arrives, End hands the node to GiftCr.
 */
#include "commerce/gifts/GifPrefab.h"

#include "commerce/gifts/GiftCr.h"
#include "commerce/gifts/GiftMessage.h"
#include "config/tables/rows/ThingRows.h"
#include "engine/animation/Animator.h"
#include "engine/base/Numbers.h"
#include "player/PlayerController.h"
#include "player/others/AvatarOf.h"

DESCRIBE(GifPrefab, Behaviour)

static Vector3 Flat(Vector3 way) { return Vector3{way.x, 0, way.z}.Normalised(); }

// Sets everything anew, since it may have been another gift.
void GifPrefab::SetData(const Shared<CFG_Vantor_Gifts>& gift, const GiftMessage& message) {
    cFG_Vantor_Gifts = gift;
    const float shown = engine::ToFloat(gift->gift_showtime);
    // A gift_showtime of -1 sets no limit, and PerFrame then skips the countdown.
    time = shown == -1 ? std::nullopt : std::optional(shown);
    moveSpeed = 0;
    way_ = Way::Stands;
    whom_ = nullptr;
    trans_obj = nullptr;
    if (gift->gifts_type != "2" && gift->gifts_type != "3")
        return; // it stays where its bundle places it
    auto giver = AvatarOf(message.from.id);
    if (!giver)
        return End();
    whom_ = AvatarOf(message.to.id);
    if (whom_) {
        auto neck = whom_->animator ? whom_->animator->Bone(engine::HumanBone::Neck) : nullptr;
        // Kept as a node and not as a position, so that Fly follows a receiver who moves. An
        // avatar without a neck bone is followed by its own node.
        trans_obj = neck ? neck : &whom_->ThisNode();
    }
    Place(*giver);
    if (gift->gifts_effect == "1")
        way_ = Way::Flies;
}

// The user turns to whom the gift is for; others do so by themselves, a moment later.
void GifPrefab::Place(const RoleBase& giver) {
    Vector3 from = giver.ThisNode().Position(), ahead = Flat(giver.ThisNode().Forward());
    constexpr float OnesOwnPlace = 0.5f; // such as on one's back
    Vector3 way = trans_obj ? trans_obj->Position() - from : Vector3::Zero;
    // Nearer than this the direction says little, so the giver's own forward stays.
    if (std::hypot(way.x, way.z) > OnesOwnPlace) {
        ahead = Flat(way);
        // A giver whose node has a parent counts as seated and isn't turned.
        const bool sits = bool(giver.ThisNode().Parent());
        if (OwnPlayer() == &giver && PlayerController::GetInstance()->IsContorl && !sits)
            PlayerController::GetInstance()->SetRoleEuler(
                {0, Quaternion::LookAlong(ahead).Angles().y, 0});
    }
    // Holds height, distance ahead and speed: "1.5,0.8,6" starts 1.5 up and 0.8 ahead and flies 6
    // per second. Missing numbers count as 0.
    auto extra = engine::Split(cFG_Vantor_Gifts->gift_extra, ",");
    auto number = [&](std::size_t i) { return i < extra.size() ? engine::ToFloat(extra[i]) : 0; };
    place_ = from + Vector3{0, number(0), 0} + ahead * number(1);
    moveSpeed = number(2);
    far_ = trans_obj ? (trans_obj->Position() - place_).Length() : 0;
    ThisNode().SetPosition(place_);
    ThisNode().SetRotation(Quaternion::LookAlong(ahead));
}

void GifPrefab::PerFrame() {
    const float passed = Clock::FrameTime();
    if (time && (*time -= passed) <= 0)
        return End();
    if (way_ == Way::Flies)
        Fly(passed);
    else if (way_ == Way::Rises)
        ThisNode().SetPosition(ThisNode().Position() + Vector3{0, 0.2f * passed, 0});
}

void GifPrefab::Fly(float passed) {
    if (!trans_obj) { // they have left
        way_ = Way::Rises;
        // Replaces whatever time was left, so that even a gift without a limit ends after rising.
        time = engine::ToFloat(cFG_Vantor_Gifts->gift_losstime);
        return;
    }
    constexpr float Near = 0.5f, Steepness = 0.3f;
    const Vector3 target = trans_obj->Position();
    const float left = (target - place_).Length();
    if (left <= Near)
        return Arrive();
    // place_ keeps to the straight line; the arc below is added only to what shows, and so doesn't
    // alter the distance left.
    place_ = Vector3::MoveTowards(place_, target, moveSpeed * passed);
    // A receiver who runs off can make `left` larger than far_; the larger of the two as divisor
    // keeps the share done at 0 then.
    const float done = std::clamp(1 - left / std::max(far_, left), 0.0f, 1.0f);
    // The arc is 0 at both ends and highest halfway: with far_ at 10, a share of 0.5 lifts the
    // gift by 0.3 * 10 = 3, and one of 0.25 by 2.25.
    ThisNode().SetPosition(place_ + Vector3{0, 4 * done * (1 - done) * Steepness * far_, 0});
    // Straight above or below the target there is no level direction, and the last rotation stays.
    if (Vector3 ahead = Flat(target - place_); ahead.LengthSquared() > 0)
        ThisNode().SetRotation(Quaternion::LookAlong(ahead));
}

void GifPrefab::Arrive() {
    if (whom_) {
        whom_->PlayEffect("gift_burst", 2, {0, 1.6f, 0});
        if (whom_ == OwnPlayer())
            GiftCr::Act("hurray");
    }
    End();
}

void GifPrefab::End() {
    // The pool files the node under gifts_fx, so SetData must have set the gift before this runs.
    GiftCr::GetInstance()->EnterToPool(cFG_Vantor_Gifts->gifts_fx, &ThisNode());
}
