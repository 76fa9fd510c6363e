// PlayerGameComponentManager: joins the user's avatar to the components of placed objects: it tells them
// what the avatar touches, once it has moved, and keeps the buffs that they give it.
#pragma once

#include "core/module/ManagerBase.h"

class GObjRayCheckComponent;
class Player;
namespace MoxBuff {
class BuffMain;
class bufferdata;
} // namespace MoxBuff

class PlayerGameComponentManager final : public ManagerBase {
    DESCRIBED(PlayerGameComponentManager)

    static Ref<PlayerGameComponentManager> Instance() { return instance_; } // the newest

    Ref<Player> mplayer;
    Shared<GObjRayCheckComponent> componentcheck;
    Shared<MoxBuff::BuffMain> buffMain;

protected:
    void OnAwake() override;
    void OnInit(const Any& player) override;
    void OnRegEvent() override;
    void OnDisRegEvent() override;
    void OnUpdate() override;
    void LateFrame() override;
    void OnClear() override;
    void Destroyed() override { Clear(); }

private:
    void OnAddBuff(const Shared<MoxBuff::bufferdata>& buff);
    void OnRemoveBuff(int id);

    static inline Ref<PlayerGameComponentManager> instance_;
};
