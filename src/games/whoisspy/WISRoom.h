// WISRoom: the eight chairs of the scene. Whoever has a seat in the game sits there, and a free one is offered to the user
// who comes near.
// Not in use yet: GetEmptySeat.
#pragma once

#include "games/whoisspy/WISRoomInfo.h"

class Ai;

namespace WhoIsSpy {

class WISSeat;

class WISRoom final : public Object {
    DESCRIBED(WISRoom)
    static constexpr std::uint32_t MAXSEAT = 8;

    explicit WISRoom(const Ref<Node>& chairs); // none: nobody sits

    void Seat(const Shared<WISRoomInfo>& table); // after each change
    Ref<WISSeat> GetEmptySeat() const;           // none when all are taken
    Ref<WISSeat> GetSeat(std::uint32_t seatId) const;
    void GetUp(); // all of them
    void Clear(); // forgets the chairs

protected:
    void Ending() override;

private:
    void OnAvatar(const Ref<Ai>& avatar);
    void Offer();

    List<Ref<WISSeat>> wISSeats;
    Shared<WISRoomInfo> table_;
};

} // namespace WhoIsSpy
