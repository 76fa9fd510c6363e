// RopeCorpComponent: a thing that hangs from ropes, such as a swing or a tyre. Who gets on bounces with it.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/motion/OBIRopeSaveData.h"
#include "core/world/Visit.h"

class PlayerSet;
class RoleBase;
class RopeBinderParentTU;
struct SharedBy;
namespace Protos {
struct RopeRoomSync;
}

class RopeCorpComponent final : public ComponentUniBase<ObjComponentConfig::OBIRopeSaveData> {
    DESCRIBED(RopeCorpComponent)

    static bool InitObject(const SavedComponent& saved);
    static void Share(); // hears who else is on one

    void ClickEventHandler(bool on) override;
    void Play() override; // the user gets on
    void Stop() override;

protected:
    void Disabled() override { Stop(); }
    void Destroyed() override;

private:
    void Enter();
    void PersonLocal(bool on, RoleBase& avatar);
    static void NetSync(const Protos::RopeRoomSync& message, const SharedBy& by);

    Ref<RopeBinderParentTU> m_ropeBinderParentTU;
    Vector3 m_startPositon, m_startrotate; // where the user got on
    bool wasOn_ = false;                   // the user has got on, and hasn't left the box since
    // Who hangs on a thing that isn't here yet.
    static inline PerVisit<Map<std::string, std::string>> waiting_;
};
