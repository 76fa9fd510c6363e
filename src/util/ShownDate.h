// ShownDate: the day of a time in seconds since 1970, as users read it: "27 Dec", in another year than now "27 Dec 2024".
#pragma once

#include <string>

// By the server's clock, as the times that it tells; the device's may be wrong. Before a login there is only that one.
long long ServerNow();
bool IsToday(long long time); // in the device's zone

std::string ShownDate(long long time, long long now);
std::string ShownDate(long long time);
