// DoublePersonActionComponent: a seat for two. Whoever comes first sits alone; when a second one joins, the first
// takes a pose that goes with theirs, and the old one again when they leave. Everybody in the room sees it.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/seats/DoublePersonActionSaveData.h"
#include "components/seats/SeatPlace.h"

struct SharedBy;
namespace Protos {
struct UserRoomAction;
}

class DoublePersonActionComponent final
    : public ComponentUniBase<ObjComponentConfig::DoublePersonActionSaveData> {
    DESCRIBED(DoublePersonActionComponent)

    static bool InitObject(const Ref<SceneElement>& element,
                           const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
                           const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
                           const Shared<ObjComponentConfig::ComponentData>& record);
    static void Share(); // hears where the others sit

    void InitComplete() override;
    void Play() override; // the user has come near
    void Stop() override;
    void ActionEndEvent(const Ref<PlayerSet>& avatar); // it gets up

protected:
    void Created() override;
    void Disabled() override;
    void Destroyed() override;

private:
    enum { Alone, Second, Together }; // the places
    void Enter();
    int FreePlace() const;                             // -1: none
    int FindPlace(const Ref<PlayerSet>& avatar) const; // -1: it isn't here
    Ref<PlayerSet> User() const;
    void ActionUIEventHandle(bool state, const Ref<ScreenUIIconSet2>& icon);
    void OpenActionEvent(int index);
    void Adapt(); // the user's pose to whether somebody else is there
    Vector3 WhereToStand(const SeatPlace& place) const;
    void SceneQuit();
    void TellAgain();
    void Report(bool begins, int index);

    static void NetSync(const Protos::UserRoomAction& message, const SharedBy& by);
    void Remove(const Ref<PlayerSet>& avatar); // which is here
    void RoomPSync(const std::string& userId, int index, bool sits);

    std::vector<SeatPlace> places_; // all three, once they are needed
    double Excutetimer = 0;         // when the user sat down
    // By users: who sat before the seat was there.
    static inline PerWorld<Map<std::string, std::pair<std::string, int>>> waiting_;
};
