#include "games/table/GameChair.h"

#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/FreePlace.h"

DESCRIBE(GameChair, Behaviour)

void GameChair::Created() {
    SitPos = ThisNode().ChildCount() > 0 ? Ref<Node>(ThisNode().Child(0)) : Ref<Node>(&ThisNode());
}

// The avatar, or what their client shares of it.
void GameChair::Hold(bool holds) {
    if (auto ai = avatar_.As<Ai>()) {
        ai->IsStopUpdata = ai->IsAnimatorStopUpdata = holds;
        return;
    }
    auto player = PlayerController::GetInstance();
    const Callback<> end(this, &GameChair::GetUp);
    holds ? player->Take(end, UseInteractionState::Game) : player->GiveBack(end);
    player->EnableCharacterController(!holds);
}

void GameChair::SitDown(const Ref<RoleBase>& avatar) {
    if (avatar_ == avatar)
        return;
    GetUp();
    avatar_ = avatar;
    if (!avatar_)
        return;
    Hold(true);
    if (auto ai = avatar_.As<Ai>()) {
        ai->PutTo(SitPos->Position(), SitPos->Angles().y);
    } else {
        // A stick that still moves would ask whether to leave the seat.
        Watcher::Dispatch(MessageTypes::movehandleholdup);
        PlayerController::GetInstance()->SetRolePosition(SitPos);
    }
    avatar_->SwitchState("wolf_sit", RoleBase::Softly);
    settling_ = StartRoutine(IESettle());
}

// Puts the feet on the ground, whatever the avatar's size, once the body has bent.
Routine GameChair::IESettle() {
    co_await Seconds(2 * RoleBase::Softly);
    // The game may have made another move since.
    if (avatar_ && avatar_->curClipname == "wolf_sit")
        avatar_->ThisNode().SetPosition(SitPos->Position() +
                                        Vector3::Up * PlayerController::OffsetHigh(*avatar_));
}

// The games' own moves leave the seat by themselves. For all others, such as gestures, the avatar stands before it.
void GameChair::PerFrame() {
    if (!avatar_)
        return;
    const bool stands = !avatar_->curClipname.starts_with("wolf_");
    if (std::exchange(stands_, stands) == stands)
        return;
    constexpr float Ahead = 0.36f; // as far as the move of who gets up to talk
    Ref<Node> avatar = &avatar_->ThisNode();
    Vector3 place = sat_;
    if (stands) {
        if (!step_.IsRunning()) // on the way back it isn't at its seat
            sat_ = avatar->Position();
        place = SitPos->Position() + SitPos->Forward() * Ahead;
        place.y = ThisNode().Position().y;
    }
    step_.Kill();
    step_ = engine::MoveTo(avatar, place, RoleBase::Softly);
}

void GameChair::GetUp() {
    StopRoutine(settling_);
    step_.Kill();
    stands_ = false;
    if (!avatar_)
        return;
    Hold(false);
    if (SitPos)
        StepOff();
    std::exchange(avatar_, nullptr)->SwitchState("idle");
}

// Makes room for the next one who sits down. Whose link is lost can't tell where they stand, so this is done here.
void GameChair::StepOff() {
    constexpr float Ahead = 0.8f;
    auto place = [this] {
        const Vector3 from = ThisNode().Position();
        return FreePlace::At(from + PlayerController::FreeWay(from, SitPos->Forward() * Ahead));
    };
    auto ai = avatar_.As<Ai>();
    if (!ai)
        PlayerController::GetInstance()->SetRolePosition(place());
    else if (Vector3::Distance(ai->NewestPosition(), SitPos->Position()) < Ahead / 2)
        ai->PutTo(place(), SitPos->Angles().y);
}
