// Turns: requests of some paths wait for each other (PROTOCOLS.h). While one of them has no answer, what the server tells
// may be of before it.
#pragma once

namespace Turns {
bool IsAnyUnderWay(const std::string& path);
}
