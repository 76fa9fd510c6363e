// DMMPlayerController: turns stick and buttons into what the user's avatar does in hide-and-seek.
#pragma once

#include "core/module/ManagerBase.h"

namespace DMMGame {

class DMMPlayer;

class DMMPlayerController final : public ManagerBase {
    DESCRIBED(DMMPlayerController)

    void GetPlayer(const Ref<DMMPlayer>& player) { mainplayer = player; } // before Init

protected:
    void Listen(bool on) override;
    void OnClear() override { Destroy(this); }

private:
    void OnUpdate() override;
    void PlayerMove(float x, float y);
    void Go();
    void Jump();
    void DMMAttack();
    bool Strikes() const;

    Ref<DMMPlayer> mainplayer;
    Vector2 movevector;   // the stick
    bool isHeld_ = false; // it was when they struck: people hold it while they tap
};

} // namespace DMMGame
