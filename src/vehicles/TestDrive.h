// TestDrive: the user tries a vehicle that is for sale, and is back where they began when they get off.
#pragma once

namespace Vehicle {

class TestDrive {
public:
    void AddStart(const Ref<Node>& point) { points_.push_back(point); } // one of the scene's
    void ForgetStarts() { points_.clear(); }

    bool IsOn() const { return from_.has_value(); }
    // The user vanishes and gets a vehicle to try. `action` runs once it has been asked for.
    Routine Begin(std::string vehicleName, std::string modelId, Callback<> action);
    static void ShowArrival(const Ref<Node>& vehicle);
    void End(); // puts the user back
    // The user is at something else by now, and stays there; false when there was none.
    bool GiveUp();

private:
    std::vector<Ref<Node>> points_; // where the scene lets them begin
    std::optional<Vector3> from_;   // where the user stood before
};

} // namespace Vehicle
