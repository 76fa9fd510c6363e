#include "config/language/MultipleLanguageManager.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"
#include "util/ShownDate.h"

using namespace std::chrono;

long long GameTool::GetTimeStamp() {
    return round<milliseconds>(system_clock::now().time_since_epoch()).count();
}

int GameTool::GetTime(long long ret) { return int(ret - GetTimeStamp()); }

std::string GameTool::TimeChange(long long time, const std::string& timeFormat) {
    return FormatDate(LocalTime(time), timeFormat);
}

DateTime GameTool::TransTime(std::uint64_t timestamp) {
    return ConstantUtils::TransTime(timestamp);
}
std::string GameTool::TimeShort(DateTime date) { return ConstantUtils::TimeShort(date); }

std::string GameTool::TimeOffsetShow(long long tartime, long long nowtime) {
    long long ago = nowtime - tartime;
    if (ago <= 60)
        return Translated("刚刚");
    if (ago < 3600)
        return Translated("{0}分钟前", {ToText(ago / 60)});
    if (ago < 86400)
        return Translated("{0}小时前", {ToText(ago / 3600)});
    DateTime date = LocalTime(tartime);
    if (floor<days>(LocalTime(nowtime)) - floor<days>(date) == days(1)) // 40 hours ago may be two
        return Translated("昨天") + FormatDate(date, "H:mm");
    return ShownDate(tartime, nowtime);
}

std::string GameTool::TimeOffsetShow(long long tartime) {
    return FormatDate(LocalTime(tartime), "y-M-d");
}

// The parts that the mode asks for, each followed by its unit.
static std::string ClockText(int seconds, int mode, const std::array<std::string, 3>& units) {
    int parts[] = {seconds / 3600, seconds / 60 % 60, seconds % 60};
    int first = mode == 2 || mode == 6 ? 1 : mode == 3 ? 2 : 0;
    int last = mode == 1 ? 0 : mode == 2 || mode == 5 ? 1 : 2;
    std::string text;
    for (int i = first; i <= last; ++i)
        text += (parts[i] < 10 ? "0" : "") + ToText(parts[i]) + units[i];
    return text;
}

std::string GameTool::Sec2vtm(int seconds, int mode) {
    std::string text = ClockText(seconds, mode, {":", ":", ":"});
    text.pop_back();
    return text;
}

std::string GameTool::Sec2vtm2(int seconds, int mode) {
    return ClockText(seconds, mode, {"时", "分", "秒"});
}
