// OpenCharges: what was paid for real money and hasn't been confirmed by the server. It outlives the page, the run and the
// login, so that nobody pays for it again; after a day it counts as settled.
#pragma once

namespace OpenCharges {

struct Charge {
    std::string chargeId, uid; // the pack, and for whom it is
    std::string orderId;
};
void Add(const Charge& charge);
void Remove(const std::string& orderId);
std::vector<Charge> All(); // of the user

} // namespace OpenCharges
