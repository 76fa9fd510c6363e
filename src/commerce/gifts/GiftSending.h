// GiftSending: what follows on a gift that the server has taken over: the user's avatar gives it, the room hears of it,
// and everybody sees it.
#pragma once

#include "commerce/payment/Purse.h"
#include "util/CustomUtils.h"

struct CFG_Vantor_Gifts;
enum class ChatType;

namespace GiftSending {
void Show(const Shared<CFG_Vantor_Gifts>& gift, int count, const Shared<MasterData>& whom,
          ESendGiftType how);
void SayRefused(const Json& refusal); // to the user, unless they have read it already
// How an Order finds a present: it lies in the chat with whom it is for. `isIt` sees what it is.
Order::Trace InChat(const std::string& mark, const std::string& whom, ChatType kind,
                    const Purse::Money& cost, const std::function<bool(const Json& present)>& isIt);
} // namespace GiftSending
