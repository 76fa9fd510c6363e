/*
 * Turns seconds since 1970 into the device's local time and back, and writes dates by a pattern.
 * Both UnixSeconds() and FormatDate() take a date apart with PartsOf(), which knows nothing of
 * time zones.
 */
#include "core/util/DateTime.h"

#include <ctime>

using namespace std::chrono;

namespace {

struct Parts {
    int year, month, day, hour, minute, second, millisecond;
};

// Rounds down rather than towards zero, so times before 1970 work too: one millisecond before it
// gives 31 December 1969, 23:59:59 and 999.
Parts PartsOf(DateTime date) {
    auto day = floor<days>(date);
    year_month_day calendar(day);
    hh_mm_ss time(floor<seconds>(date - day));
    return {int(calendar.year()),
            int(unsigned(calendar.month())),
            int(unsigned(calendar.day())),
            int(time.hours().count()),
            int(time.minutes().count()),
            int(time.seconds().count()),
            int((date - floor<seconds>(date)).count())};
}

} // namespace

DateTime LocalTime(long long unixSeconds) {
    // Seconds; others may send any time, and only near years are sure to work.
    constexpr long long year = 31'556'952;
    // Keeps the year between about 70 and 9970, so it never needs more than four digits.
    unixSeconds = std::clamp(unixSeconds, -1900 * year, 8000 * year);
    std::time_t time = unixSeconds;
    std::tm local = {};
    ::localtime_r(&time, &local);
    // The offset is in seconds east of UTC, so at UTC+2 a time of 0 reads 02:00.
    return DateTime(seconds(unixSeconds + local.tm_gmtoff));
}

// Drops the milliseconds. When clocks go back, an hour comes twice and mktime settles for one of
// the two, so this doesn't always undo LocalTime().
long long UnixSeconds(DateTime local) {
    Parts parts = PartsOf(local);
    std::tm time = {};
    time.tm_year = parts.year - 1900;
    time.tm_mon = parts.month - 1;
    time.tm_mday = parts.day;
    time.tm_hour = parts.hour;
    time.tm_min = parts.minute;
    time.tm_sec = parts.second;
    time.tm_isdst = -1; // to be found out
    return std::mktime(&time);
}

DateTime LocalNow() {
    auto now = floor<milliseconds>(system_clock::now().time_since_epoch());
    // LocalTime() takes whole seconds, so the milliseconds are added afterwards.
    return LocalTime(floor<seconds>(now).count()) + now % 1000;
}

std::string FormatDate(DateTime date, std::string_view pattern) {
    Parts parts = PartsOf(date);
    std::string result;
    for (std::size_t at = 0; at < pattern.size();) {
        char letter = pattern[at];
        // The end of a run of the same letter; a run that reaches the pattern's end gives npos,
        // which is cut to its size.
        std::size_t end = std::min(pattern.find_first_not_of(letter, at), pattern.size());
        int value = letter == 'y'   ? parts.year % (end - at == 2 ? 100 : 10'000)
                    : letter == 'M' ? parts.month
                    : letter == 'd' ? parts.day
                    : letter == 'H' ? parts.hour
                    : letter == 'm' ? parts.minute
                    : letter == 's' ? parts.second
                    : letter == 'f' ? parts.millisecond
                                    : -1;
        if (value < 0) {
            result += pattern.substr(at, end - at);
        } else {
            std::string digits = ToText(value);
            // Pads but never shortens: month 7 gives "07" for "MM", and day 12 stays "12" for "d".
            result.append(std::max(end - at, digits.size()) - digits.size(), '0') += digits;
        }
        at = end;
    }
    return result;
}
