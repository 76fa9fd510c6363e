// GiftSending: what follows on a gift that the server has taken over: the user's avatar gives it, the room hears of it,
// and everybody sees it.
#pragma once

#include "util/CustomUtils.h"

struct CFG_Vantor_Gifts;

namespace GiftSending {
void Show(const Shared<CFG_Vantor_Gifts>& gift, int count, const Shared<MasterData>& whom,
          ESendGiftType how);
void SayRefused(const Json& refusal); // to the user, unless they have read it already
} // namespace GiftSending
