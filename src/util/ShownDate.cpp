/*
 * Compares and writes calendar days after turning seconds into local time, with the server's clock
 * as the present unless the caller gives one.
 */
#include "util/ShownDate.h"

#include "config/account/ServerNow.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/util/DateTime.h"

// Calendar days are compared, not spans of 24 hours: at 00:01, a time two minutes ago was
// yesterday.
bool IsToday(long long time) {
    using std::chrono::days, std::chrono::floor;
    return floor<days>(LocalTime(time)) == floor<days>(LocalTime(ServerNow()));
}

std::string ShownDate(long long time, long long now) {
    const DateTime date = LocalTime(time);
    // One translated text holds the months, so a translation needs twelve parts in calendar order:
    // December gives 12 - 1 = 11, the last part.
    const auto months =
        engine::Split(Translated("1月,2月,3月,4月,5月,6月,7月,8月,9月,10月,11月,12月"), ",");
    const std::string month = months.at(std::size_t(engine::ToInt(FormatDate(date, "M")) - 1)),
                      day = FormatDate(date, "d"), year = FormatDate(date, "y");
    if (year == FormatDate(LocalTime(now), "y"))
        return Translated("{0}{1}日", {month, day});
    return Translated("{0}年{1}{2}日", {year, month, day});
}

std::string ShownDate(long long time) { return ShownDate(time, ServerNow()); }
