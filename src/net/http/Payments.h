// Payments: whether something that goes out once (see WhenLost) has no answer yet. Until then nobody knows what the
// user has: the server may have taken the money already.
#pragma once

namespace Payments {
bool AreUnderWay();
}
