// TestCrowd: copies of people's avatars around the user, for those who measure what a crowd costs. Nobody else sees
// them, and they go with it.
#pragma once

namespace Protos {
struct RoomUserInfo;
}

class TestCrowd final : public Behaviour {
    DESCRIBED(TestCrowd)

    void AddModle();  // of anybody in the room; of the user when they are alone
    void JianModel(); // the newest one goes
    void DelAll();    // drops those that are still being built, too
    void Place(const Ref<Node>& avatar);

protected:
    void Destroyed() override;

private:
    void Load(const Protos::RoomUserInfo& user);
    void ShowCount();
    Callback<Ref<Node>> Into();

    List<Ref<Node>> models_;
    int crowds_ = 0; // how many were taken away, so that what is built for an old one isn't shown
};
