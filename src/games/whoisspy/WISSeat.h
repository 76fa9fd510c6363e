// WISSeat: one of the eight chairs. It feels whether the user's avatar stands at it, and asks who sits there and moves the
// stick whether they want to get up.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "games/table/GameChair.h"
#include "games/whoisspy/WISRoomInfo.h"
#include "ui/stack/RoomButtons.h"

namespace WhoIsSpy {

class WISSeat final : public GameChair, public engine::ContactHandler {
    DESCRIBED(WISSeat)

    void Init(std::uint32_t seatId, const Callback<>& felt) {
        SeatId = seatId;
        felt_ = felt;
    }
    const Shared<WISUserData>& User() const { return mUser; }
    void SetUser(const Shared<WISUserData>&
                     user); // seats their avatar, too, once it is there; none: a free seat
    void Clear() { SetUser(nullptr); }
    bool IsNear() const { return isNear_; }

    std::uint32_t SeatId = 0; // 1 to 8

    void OnTriggerEnter(const Ref<engine::Collider>& other) override { Feel(other, true); }
    void OnTriggerExit(const Ref<engine::Collider>& other) override { Feel(other, false); }

protected:
    void Destroyed() override;

private:
    void Feel(const Ref<engine::Collider>& other, bool comes);
    static bool MayLeave();
    void CheckLeave(float x, float y);
    void LeaveOptionCallback(bool leave);

    Shared<WISUserData> mUser;
    Callback<> felt_; // the user has come to the chair, or gone from it
    bool isNear_ = false, isAsking_ = false;
    RoomButtons away_;
};

} // namespace WhoIsSpy
