// LookTrace: how an Order finds a look that it has added to the user's own. They have no names, and another device may make
// some, too: it is the new one that looks as it should.
#pragma once

#include "net/http/Order.h"

namespace LookTrace {
bool IsLike(const Json& look, const Json& wanted);
// Gives the "mould_face", "mould_body" and "mould_wear" that it should have, null when nobody tells.
using Wanted = std::function<void(const Callback<Json>& look)>;
// What is found is its row among the user's looks, with its "mould_data".
Order::Trace Of(const std::string& mark, const Wanted& wanted);
} // namespace LookTrace
