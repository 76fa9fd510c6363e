// Payments: whether something that goes out once (see WhenLost) and may cost money has no answer yet. Until then nobody
// knows what the user has: the server may have taken it already.
#pragma once

namespace Payments {
bool AreUnderWay();
}
