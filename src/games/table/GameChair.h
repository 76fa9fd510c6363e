// GameChair: a chair on which somebody sits while a game is played. They stay there, whatever the stick or their own client
// says. Its first child is the place.
#pragma once

#include "engine/scene/Tween.h"
#include "player/RoleBase.h"

class GameChair : public Behaviour {
    DESCRIBED(GameChair)

    // The user's own or somebody else's, again and again if you like.
    void SitDown(const Ref<RoleBase>& avatar);
    void GetUp();
    bool IsTakenBy(const Ref<RoleBase>& avatar) const { return avatar_ == avatar; }

    Ref<Node> SitPos;

protected:
    void Created() override;
    void Destroyed() override { GetUp(); }
    void PerFrame() override;

private:
    void Hold(bool holds);
    void StepOff();
    Routine IESettle();

    Ref<RoleBase> avatar_;
    Routine settling_;
    bool stands_ = false; // in front of it
    Vector3 sat_;         // where they were before
    engine::Tween step_;
};
