// TrafficSystemController: a bus that keeps to its timetable. Everybody sees it at the same place, since each client
// works out for itself where it is now.
#pragma once

#include "vehicles/transport/BusRoute.h"

namespace engine {
class SoundSource;
}

namespace TrafficSystem {

class TrafficSystemController final : public Behaviour {
    DESCRIBED(TrafficSystemController)

    void InitTraffic(const RoomVehicleDataList& timetable);

protected:
    void PerFrame() override;

private:
    struct Door {
        Ref<Node> node;
        float angle; // when it is open
    };
    void TurnWheels(const Vector3& direction, float way);
    void SetDoorOpen(bool isOpen);
    void MoveDoors(float step); // to where they shall be

    BusRoute route_;
    std::vector<Ref<Node>> mSteerWheel, mPowerWheel;
    std::vector<Door> mDoors;
    Ref<engine::SoundSource> rolling_, doorOpens_, doorCloses_;
    bool mDoorOpenType = false; // whether the doors shall be open
    float doorsOpen_ = 0;       // how far they are, from 0 to 1
    float mWheelRotateX = 0;
};

} // namespace TrafficSystem
