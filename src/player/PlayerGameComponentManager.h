// PlayerGameComponentManager: joins the user's avatar to the components of placed objects: it tells them
// what the avatar touches, once it has moved.
#pragma once

#include "core/module/ManagerBase.h"

class GObjRayCheckComponent;
class Player;

class PlayerGameComponentManager final : public ManagerBase {
    DESCRIBED(PlayerGameComponentManager)

    static Ref<PlayerGameComponentManager> Instance() { return instance_; } // the newest

    Ref<Player> mplayer;
    Shared<GObjRayCheckComponent> componentcheck;

protected:
    void OnAwake() override;
    void OnInit(const Any& player) override;
    void LateFrame() override;
    void OnClear() override;
    void Destroyed() override { Clear(); }

private:
    static inline Ref<PlayerGameComponentManager> instance_;
};
