// ShownDate: the day of a time in seconds since 1970, as users read it: "27 Dec", in another year than now "27 Dec 2024".
#pragma once

#include <string>

bool IsToday(long long time); // in the device's zone

std::string ShownDate(long long time, long long now);
std::string ShownDate(long long time);
