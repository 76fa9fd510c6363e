// TakeRideComponent: a placed thing that people ride on, such as a horse. One at a time: the others see who it is and
// where they go, and get no icon meanwhile.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/rides/RideMoveHandle.h"
#include "components/rides/TakeRideSaveData.h"

class Ai;
struct SharedBy;
namespace Protos {
struct TakeRideSync;
}

class TakeRideComponent final : public ComponentUniBase<ObjComponentConfig::TakeRideSaveData> {
    DESCRIBED(TakeRideComponent)

    static bool InitObject(const SavedComponent& saved);
    static void Share();     // hears what the others ride on
    static void Reconnect(); // the link was broken: meanwhile somebody else may have got on

    void InitComplete() override;
    void Play() override; // the user gets on
    void Stop() override;
    void TakeOffEvent(); // by the button

    void NetExitSync(); // its rider has left the room
    bool isUsed() const { return bool(rider_); }

protected:
    void Disabled() override;
    void Destroyed() override;

private:
    static void NetSync(const Protos::TakeRideSync& message, const SharedBy& by);
    void RoomSync(const Protos::TakeRideSync& message, const SharedBy& by);
    bool IsFree(const std::string& userId) const;
    void SetRider(const Ref<Ai>& ai);
    void TakeOver();
    void TellNewcomers() const;
    static void OnParked(const Protos::TakeRideSync& message, const SharedBy& by);
    bool IsOwn() const;
    void Tell(bool rides) const;

    Ref<RideMoveHandle> moveHande;
    Ref<Ai> rider_;      // somebody else
    double begun_ = -99; // when the last one got on
};
