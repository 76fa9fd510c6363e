/*
 * Turns numbers, times, colours and vectors into display or storage forms and back, and checks or
 * translates texts. The parsers here don't report bad input to the caller but fall back to a fixed
 * value, such as white or 0. Timestamps become a DateTime shifted by ServerZone in TransTime, and
 * TimeShort shifts the current time equally before it compares the two, so both must use the same
 * offset.
 */
#include "util/ConstantUtils.h"

#include "config/account/MainAccountData.h"
#include "config/account/ServerNow.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/util/Utils.h"
#include "engine/data/Encode.h"
#include "engine/ui/Label.h"

using namespace std::chrono;

// -- Numbers and times -------------------------------------------------------------------------------

std::string ConstantUtils::SetLargeNumber(long long number) {
    // Negative numbers leave here too, so the rounding below only meets values from 1000 up.
    if (number < 1000)
        return ToText(number);
    long long unit = number < 1'000'000 ? 1000 : 1'000'000;
    // Counts tenths of the unit, with half a tenth added first: 1,250 gives (1250 + 50) / 100 =
    // 13, shown as "1.3K"; 1,249 gives 12, shown as "1.2K".
    long long tenths = (number + unit / 20) / (unit / 10); // rounded
    return Format("{0}.{1}{2}", tenths / 10, tenths % 10, unit == 1000 ? "K" : "M");
}

void ConstantUtils::SetLargeNumber(const Ref<engine::Label>& label, long long number) {
    label->SetText(SetLargeNumber(number));
}

void ConstantUtils::SetMoney(const Ref<engine::Label>& label, int amount) {
    label->SetText(MainAccountData::MoneyNumShow(amount));
}

static std::string TwoDigits(long long number) { return (number < 10 ? "0" : "") + ToText(number); }

std::string ConstantUtils::ParseTimeSeconds(double seconds) {
    // Rounding to milliseconds before cutting to seconds absorbs tiny floating-point shortfalls:
    // 59.9996 counts as 60, but 59.9 stays 59. The clamp turns negative times into 0 and keeps the
    // product within long long.
    long long whole = std::llround(std::clamp(seconds, 0.0, 1e12) * 1000) / 1000;
    long long days = whole / 86400, hours = whole / 3600 % 24;
    // Minutes and seconds are shown even when zero, so 5 gives "00:05" and 3725 gives "01:02:05".
    return (days > 0 ? ToText(days) + ":" : "") + (hours > 0 ? TwoDigits(hours) + ":" : "") +
           TwoDigits(whole / 60 % 60) + ":" + TwoDigits(whole % 60);
}

constexpr auto ServerZone = 8h;

DateTime ConstantUtils::TransTime(std::uint64_t timestamp) {
    constexpr std::uint64_t mostSeconds = 253'402'300'799; // the year 9999
    // The digit count decides the unit: 1,700,000,000 is read as seconds and 1,700,000,000,000 as
    // milliseconds, and both give the same DateTime.
    bool inMilliseconds = ToText(timestamp).size() == 13;
    // The cap comes before the conversion to milliseconds, which multiplies by 1000 and could
    // overflow on a huge value.
    auto since = inMilliseconds ? milliseconds(timestamp)
                                : milliseconds(seconds(std::min(timestamp, mostSeconds)));
    return DateTime(since + ServerZone);
}

std::string ConstantUtils::TimeShort(DateTime date) {
    auto now = seconds(ServerNow()) + ServerZone;
    // A date ahead of the server's time counts as 0 seconds ago rather than as a negative age.
    long long ago = std::max(duration_cast<seconds>(now - date.time_since_epoch()), 0s).count();
    // A year is a flat 365 days, and exactly 365 days still reads as days; one second more reads
    // as 1 year.
    if (ago > 365 * 86400)
        return Format(Translated("{0}年前"), ago / (365 * 86400));
    if (ago >= 86400)
        return Format(Translated("{0}天前"), ago / 86400);
    if (ago >= 3600)
        return Format(Translated("{0}小时前"), ago / 3600);
    return ago >= 60 ? Format(Translated("{0}分钟前"), ago / 60)
                     : Format(Translated("{0}秒前"), ago);
}

// -- Values as texts ---------------------------------------------------------------------------------

std::string ConstantUtils::ColorToString(Colour c) {
    return Format("{0},{1},{2},{3}", c.r, c.g, c.b, c.a);
}

Colour ConstantUtils::StringToColor(const std::string& text) {
    std::vector<std::string> parts = engine::Split(text, ",");
    float values[4];
    // Guards the fixed array as well: past this point there are exactly four parts, so each write
    // fits and each value gets set.
    if (parts.size() != std::size(values))
        return Colour::White;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        auto value = engine::ParseNumber(parts[i]);
        if (!value) {
            Log::Warning("no colour: " + text);
            return Colour::White;
        }
        values[i] = float(*value);
    }
    return {values[0], values[1], values[2], values[3]};
}

float ConstantUtils::StringToFloat(const std::string& text) { return engine::ToFloat(text); }

int ConstantUtils::StringToInt(const std::string& text) {
    long long value = engine::ParseInteger(text).value_or(0);
    // 3,000,000,000 doesn't fit an int and gives 0 instead of a wrapped number, so 0 may mean
    // zero, unreadable or too large.
    return std::in_range<int>(value) ? int(value) : 0;
}

bool ConstantUtils::StringToBool(const std::string& text) {
    // Only the word counts, in any case and with spaces around it; "1" is false here and belongs
    // to StringIntToBool.
    return engine::ToLower(engine::Trim(text)) == "true";
}

bool ConstantUtils::StringIntToBool(const std::string& text) { return StringToInt(text) == 1; }

Vector3 ConstantUtils::DisposePrecision(Vector3 vector, int decimals) {
    double scale = std::pow(10, decimals);
    // In the default rounding mode nearbyint takes halves to the even neighbour: with two decimals
    // 0.125 becomes 12.5, then 12, then 0.12.
    auto round = [scale](float value) { return float(std::nearbyint(value * scale) / scale); };
    return {round(vector.x), round(vector.y), round(vector.z)};
}

std::string ConstantUtils::Md5Encrypt(const std::string& text) {
    return engine::ToHex(engine::Md5(text));
}

std::string ConstantUtils::Md5Encrypt_Key(const std::string& text, const std::string& key) {
    // The result depends on the key and comes from DES_Encrypt, so it can't be compared with a
    // digest from Md5Encrypt.
    return brask::Utils::DES_Encrypt(text, key);
}

// -- Checks ------------------------------------------------------------------------------------------

bool ConstantUtils::IsDomain(const std::string& text) {
    std::string_view rest = text;
    for (std::string_view scheme : {"http://", "https://"})
        if (text.starts_with(scheme))
            rest.remove_prefix(scheme.size());
    // Nothing was removed, so the text has neither scheme; the match is case-sensitive.
    if (rest.size() == text.size())
        return false;
    // Letters of any script may stand in both parts.
    auto isWord = [](unsigned char c) {
        return std::isalnum(c) || c == '_' || c == '-' || c > 127;
    };
    auto isPath = [&](char c) { return isWord(c) || std::string_view(" ./?%&=").contains(c); };
    std::string_view host = rest.substr(0, rest.find('/'));
    std::vector<std::string> labels = engine::Split(host, ".");
    return labels.size() > 1 && std::ranges::all_of(rest.substr(host.size()), isPath) &&
           std::ranges::all_of(labels, [&](const std::string& label) {
               return !label.empty() && std::ranges::all_of(label, isWord);
           });
}

std::optional<Vector3> ConstantUtils::CalPlaneLineIntersectPoint(Vector3 planeNormal,
                                                                 Vector3 planePoint,
                                                                 Vector3 lineDirection,
                                                                 Vector3 linePoint) {
    float slope = Vector3::Dot(planeNormal, lineDirection);
    // The line runs parallel to the plane, or lies in it, and has no single meeting point.
    if (slope == 0)
        return std::nullopt;
    // lineDirection needn't have length 1, as its length cancels out: from height 10 with
    // direction (0, -2, 0) to a plane at height 0, -10 / -2 = 5 steps lead to 10 - 2 * 5 = 0. A
    // negative step count is valid as well, so the point may lie behind linePoint.
    return linePoint + lineDirection * (Vector3::Dot(planeNormal, planePoint - linePoint) / slope);
}

// -- Translated texts --------------------------------------------------------------------------------

void ConstantUtils::SetMultipleLanguageText(const Ref<engine::Label>& label, const std::string& key,
                                            const std::vector<std::string>& args, Letters letters) {
    std::string text = Translated(key, args);
    // Capitals are made from the finished translation, since changing the key beforehand could
    // miss its entry.
    label->SetText(letters == Letters::Capitals ? engine::ToUpper(text) : text);
}
