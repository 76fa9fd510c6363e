// Payments: whether something that was asked Once (see WebManager.h) has no answer yet. Until then nobody knows what the
// user has: the server may have taken the money already.
#pragma once

namespace Payments {
bool AreUnderWay();
}
