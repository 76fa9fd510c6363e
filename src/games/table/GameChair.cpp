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
        Watcher::Dispatch(MessageTypes::movehandleholdup); // moving asks whether to leave it
        PlayerController::GetInstance()->SetRolePosition(SitPos);
    }
    avatar_->SwitchState("wolf_sit", RoleBase::Softly);
    settling_ = StartRoutine(IESettle());
}

// Feet on the ground, whatever their size. It shows once the body has bent.
Routine GameChair::IESettle() {
    co_await Seconds(2 * RoleBase::Softly);
    if (avatar_ && avatar_->curClipname == "wolf_sit") // or the game has gone on
        avatar_->ThisNode().SetPosition(SitPos->Position() +
                                        Vector3::Up * PlayerController::OffsetHigh(*avatar_));
}

// The games' own moves know their way off the seat. All others, such as gestures, are made standing before it.
void GameChair::PerFrame() {
    if (!avatar_)
        return;
    const bool stands = !avatar_->curClipname.starts_with("wolf_");
    if (std::exchange(stands_, stands) == stands)
        return;
    constexpr float Ahead = 0.36f; // as far as who gets up to talk
    Ref<Node> avatar = &avatar_->ThisNode();
    Vector3 place = sat_;
    if (stands) {
        if (!step_.IsRunning()) // else they are on their way back to it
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

// Or the next one would sit inside them. Whose link is gone can't tell where they stand now.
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
