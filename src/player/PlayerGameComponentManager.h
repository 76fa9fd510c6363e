// PlayerGameComponentManager: joins the user's avatar to the components of placed objects: it tells them
// what the avatar touches, and keeps the avatar's attributes.
#pragma once

#include "core/module/ManagerBase.h"

class PlayerGameComponentManager final : public ManagerBase {
    DESCRIBED(PlayerGameComponentManager)

    static Ref<PlayerGameComponentManager> Instance() { return instance_; } // the newest

protected:
    void OnAwake() override;
    void OnInit(const Any& player) override;

private:
    static inline Ref<PlayerGameComponentManager> instance_;
};
