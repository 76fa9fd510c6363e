// FreePack: money for who has watched an advertisement to its end. Users read what comes of it.
//
//   FreePack::Watch(pack->charge_id, {this, &PayMoneyItem::Rest});
#pragma once

namespace FreePack {
// `done` runs once all is over. One at a time: while another one plays it runs at once.
void Watch(const std::string& chargeId, const Callback<>& done);
} // namespace FreePack
