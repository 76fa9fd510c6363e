// DateTime: a date and time of day, of whatever clock the one who gives it tells.
//
//   FormatDate(LocalTime(seconds), "yyyy-MM-dd HH:mm");
#pragma once

#include <chrono>

using DateTime = std::chrono::local_time<std::chrono::milliseconds>;

// Between seconds since 1970 and the clock of the device.
DateTime LocalTime(long long seconds);
long long UnixSeconds(DateTime local);
DateTime LocalNow();

// y, M, d, H, m, s and f (milliseconds) stand for their parts, written with at least as many digits
// as letters; "yy" is the year without its century. Everything else stands for itself.
std::string FormatDate(DateTime date, std::string_view pattern);
