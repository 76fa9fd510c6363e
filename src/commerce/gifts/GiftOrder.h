// GiftOrder: gives somebody something that costs the user money, once. After a lost answer the purse tells whether it was
// given.
//
//   GiftOrder::Send(PROTOCOLS::giftsSend, {{"uid", uid}, ...}, {.coins = 30}, given, refused);
#pragma once

#include "net/http/SharedCall.h"

namespace GiftOrder {

struct Cost {
    int coins = 0, diamonds = 0;
};

// Whether it is known what became of it. After a lost answer about something free, it isn't: the caller finds out.
enum class Refusal { Sure, Unknown };

// `given` gets the answer, null for a lost one. Both should do without their page, which may have closed.
void Send(const std::string& path, const SharedCall::Form& form, Cost cost,
          const Callback<Json>& given, const Callback<Refusal>& refused);

} // namespace GiftOrder
