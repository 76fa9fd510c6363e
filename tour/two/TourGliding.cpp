// Juno goes out onto the lake by boat and comes back, then up in a balloon and down again. Milo watches: both
// glide there, and end where they are at hers.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

using Vehicle::VehicleBase, Vehicle::VehicleManager;

namespace {

class Outing {
public:
    Outing(Tour& tour, Two& two, std::string name)
        : tour_(tour), two_(two), name_(std::move(name)) {}

    void TakeOut(const char* model, const char* row, Vector3 from, float yaw) {
        auto manager = VehicleManager::GetInstance();
        if (two_.isFirst) {
            StandAt(from, yaw);
            two_.Live(0.5);
            manager->PlayerCreateVehicleJupde(model, row);
        }
        const std::string id = "Vheicle_" + (two_.isFirst ? OwnId() : two_.Other()->AiUserId);
        two_.Expect(
            name_ + " is there and somebody sits in it",
            [&] { return manager->Find(id) && manager->Find(id)->GetRoleSeatNum() == 1; }, 20);
        vehicle_ = manager->Find(id);
        two_.Live(1);
        two_.Expect(
            name_ + " leaves the room's microphone free",
            [] { return bool(engine::Touch::CanReach(Node::FindInWorld("voice@Button"))); }, 2);
        start_ = Place();
        two_.Meet(name_ + " is there");
    }

    // How far it is then from where it began, on both sides.
    float Drive(const std::string& step, float vertical, float horizontal, float power,
                double seconds) {
        Push(vertical, horizontal, power);
        float longest = 0; // way in a frame
        int still = 0, frames = 0;
        Vector3 last = Place();
        two_.Live(seconds, [&] {
            float way = (Place() - last).Length();
            longest = std::max(longest, way);
            still += way == 0;
            ++frames;
            last = Place();
            return false;
        });
        Push(0, 0, 0); // otherwise it goes on for as long as a busy machine takes for the picture
        tour_.Snap(name_ + "-" + step);
        two_.Say(Format("{0} {1}: {2}, at most {3} m in a frame, still in {4} of {5}", name_, step,
                        ToText(last), longest, still, frames));
        constexpr float jump = 8; // a picture takes a second, and a boat makes five metres in it
        two_.Expect(name_ + " doesn't jump", longest < jump);
        if (!two_.isFirst)
            two_.Expect(name_ + " glides", still < frames / 2);
        float far = (last - start_).Length();
        two_.Meet(name_ + " " + step);
        return far;
    }

    void End() {
        if (two_.isFirst)
            VehicleManager::GetInstance()->PlayerExitVehicle(2);
        two_.Expect(name_ + " is gone", [&] { return !vehicle_; });
        two_.Meet(name_ + " is gone");
    }
    Vector3 Place() const { return vehicle_ ? vehicle_->ThisNode().Position() : Vector3(); }

private:
    void Push(float vertical, float horizontal, float power) const {
        if (two_.isFirst)
            Watcher::Dispatch(MessageTypes::VehicleShowmovehandle, vertical, horizontal, power,
                              false);
    }

    Tour& tour_;
    Two& two_;
    std::string name_;
    Ref<VehicleBase> vehicle_;
    Vector3 start_;
};

} // namespace

void TourGliding(Tour& tour) {
    Two two(tour, "harbour-square");
    if (!two.isFirst)
        StandAt({6, 0, -27}, 190);
    two.Live(1);

    Outing boat(tour, two, "boat");
    boat.TakeOut("vehicle_boat", "9988", {0, -1, -32}, 180);
    float out = boat.Drive("out", 0, 0, 1, 4);
    two.Expect("the boat is out on the lake", out > 8);
    constexpr float water = -0.45f, keel = water - 0.2f;
    two.Expect("it floats", std::abs(boat.Place().y - keel) < 0.4f);
    float back = boat.Drive("back", 0, 0, -1, 6);
    two.Expect("it comes back", back < out - 2);
    boat.End();

    if (!two.isFirst)
        StandAt({-28, 0, 0}, 250);
    Outing balloon(tour, two, "balloon");
    balloon.TakeOut("vehicle_hotairballoon", "9990", {-36, 0, -14}, 0);
    float up = balloon.Drive("up", 1, 0, 1, 5);
    two.Expect("the balloon has risen", up > 3);
    balloon.Drive("down", -1, 0, 0, 5); // the wind takes it along
    two.Expect("it comes back", [&] { return balloon.Place().y < 1; });
    balloon.End();
}
