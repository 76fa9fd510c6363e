/*
 * Brings the chairs of the scene in line with the table. The constructor numbers the chairs, Seat
 * puts the users of a table on them, and the table is kept so that an avatar that appears later
 * can be seated by running Seat again. Offer runs after each seating and whenever a chair feels
 * the user come or go, and tells the controller which free chair to offer, if there is one.
 */
#include "games/whoisspy/WISRoom.h"

#include "core/events/MessageTypes.h"
#include "games/whoisspy/UIWISController.h"
#include "games/whoisspy/WISSeat.h"
#include "player/others/Ai.h"

#include <algorithm>

namespace WhoIsSpy {

DESCRIBE(WISRoom, Object)

WISRoom::WISRoom(const Ref<Node>& chairs) {
    Watcher::On(MessageTypes::AiCreatSure, {this, &WISRoom::OnAvatar});
    if (!chairs) {
        Log::Error("the room has no chairs");
        return;
    }
    for (Node* chair : chairs->Children()) {
        if (wISSeats.size() == MAXSEAT)
            break;
        auto seat = chair->GetOrAdd<WISSeat>();
        // Seat ids start at 1 and follow the order of the children, which is why GetSeat looks at
        // seatId - 1.
        seat->Init(std::uint32_t(wISSeats.size()) + 1, {this, &WISRoom::Offer});
        wISSeats.push_back(seat);
    }
}

void WISRoom::Ending() { Clear(); }

// Who changes seats gets up first.
void WISRoom::Seat(const Shared<WISRoomInfo>& table) {
    table_ = table;
    auto userOf = [&](const WISSeat& seat) { return table->GetUser(seat.SeatId); };
    for (const auto& seat : wISSeats)
        if (seat && seat->User() &&
            (!userOf(*seat) || userOf(*seat)->UserId != seat->User()->UserId))
            seat->Clear();
    for (const auto& seat : wISSeats)
        if (seat)
            seat->SetUser(userOf(*seat));
    Offer();
}

// They come later than their names.
void WISRoom::OnAvatar(const Ref<Ai>&) {
    if (table_)
        Seat(table_);
}

// The offer is sent even when there is none, so that an earlier one disappears. It needs the
// prepare state and a user without a seat. Standing near free chairs 3 and 4 offers 4, as the last
// match wins.
void WISRoom::Offer() {
    auto offer = Create<WISGameShowReadyData>();
    if (table_ && table_->Status == GameState::GameStatusPrepare && !table_->Self())
        for (const auto& seat : wISSeats)
            if (seat && seat->IsNear() && !seat->User())
                offer->Sit = seat->SeatId;
    offer->IsShow = offer->Sit != 0;
    UIWISController::GetInstance()->OfferSeat(offer);
}

Ref<WISSeat> WISRoom::GetEmptySeat() const {
    auto seat = std::ranges::find_if(wISSeats, [](auto& one) { return one && !one->User(); });
    return seat == wISSeats.end() ? nullptr : *seat;
}
Ref<WISSeat> WISRoom::GetSeat(std::uint32_t seatId) const {
    return seatId >= 1 && seatId <= wISSeats.size() ? wISSeats[seatId - 1] : nullptr;
}

void WISRoom::GetUp() {
    // Forgotten first, so an avatar that comes later isn't put back on a chair.
    table_ = nullptr;
    for (const auto& seat : wISSeats)
        if (seat)
            seat->Clear();
}

void WISRoom::Clear() {
    GetUp();
    wISSeats.clear();
}

} // namespace WhoIsSpy
