/*
 * Tells the server where the device is and puts the distance to other people into words. A
 * position travels as "longitude|latitude", written by GetGPSmsg and split by GetDistance, so both
 * have to keep that order. An empty text means unknown, and WithDistance then returns the place
 * alone.
 */
#include "social/centre/LocationManager.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/world/CommonCoroutine.h"
#include "engine/device/Device.h"
#include "net/http/SharedCall.h"
#include "util/MyMessageTool.h"

#include <numbers>

using engine::Device;

void LocationManager::StartGPS() {
    if (!Device::IsLocationAllowed())
        Device::AskPermission("android.permission.ACCESS_FINE_LOCATION",
                              Callback<bool>([](bool may) {
                                  // A refusal ends it here, and nothing is sent.
                                  if (may)
                                      TellOnceKnown();
                              }));
}

static Routine Tell() {
    constexpr int patience = 60; // seconds; indoors there may never be one
    // Looks once a second and gives up after 60 waits, or as soon as the permission is withdrawn.
    for (int i = 0; LocationManager::GetGPSmsg().empty(); ++i) {
        if (i == patience || !Device::IsLocationAllowed())
            co_return;
        co_await Seconds(1);
    }
    SharedCall::Ask(PROTOCOLS::userInfoSet, {{"gps", LocationManager::GetGPSmsg()}},
                    &SharedCall::Ignore, &SharedCall::Ignore, Asking::Quiet);
}
void LocationManager::TellOnceKnown() {
    if (Device::IsLocationAllowed())
        brask::utils::CommonCoroutine::StartCoroutine(Tell());
}

static bool IsKnown(double longitude, double latitude) {
    // Both at zero count as no position, but a single zero is a real place: longitude 0 with
    // latitude 51.5 is known.
    return std::isfinite(longitude) && std::isfinite(latitude) && (longitude != 0 || latitude != 0);
}

std::string LocationManager::GetGPSmsg() {
    auto [latitude, longitude] = Device::LastLocation();
    return IsKnown(longitude, latitude) ? Format("{0}|{1}", longitude, latitude) : "";
}

static double Rad(double degrees) { return degrees * std::numbers::pi / 180; }

std::string LocationManager::GetDistance(const std::string& gps) {
    auto place = engine::Split(gps, "|");
    auto own = Device::LastLocation();
    if (place.size() != 2 || !IsKnown(own.longitude, own.latitude))
        return "";
    auto longitude = engine::ParseNumber(place[0]), latitude = engine::ParseNumber(place[1]);
    if (!longitude || !latitude || !IsKnown(*longitude, *latitude))
        return "";
    // The haversine formula. On the same longitude, one degree of latitude gives an angle of
    // 0.0174533, times the radius about 111319 metres, shown as 111.32 kilometres.
    double theirs = Rad(*latitude), ours = Rad(own.latitude);
    double up = std::sin((theirs - ours) / 2);
    double along = std::sin(Rad(*longitude - own.longitude) / 2);
    double part = up * up + std::cos(theirs) * std::cos(ours) * along * along;
    constexpr double earthRadius = 6378137;
    // Rounding can lift the value slightly above 1, where asin would give no number. Exactly 1000
    // metres is still shown in metres.
    double metres = 2 * std::asin(std::sqrt(std::min(part, 1.0))) * earthRadius;
    return metres > 1000 ? Format(Translated("{0}千米"), engine::ToFixed(metres / 1000, 2))
                         : Format(Translated("{0}米"), engine::ToFixed(metres, 2));
}

std::string LocationManager::WithDistance(const std::string& where, const std::string& gps) {
    const std::string far = GetDistance(gps);
    return far.empty() ? where : Translated("{0}，距离{1}", {where, far});
}

std::string LocationManager::LastSeen(bool isOnline, std::int64_t lastTime,
                                      const std::string& gps) {
    // Offline with no time known gives nothing at all, even if the position is known.
    if (!isOnline && lastTime <= 0)
        return "";
    return WithDistance(isOnline ? Translated("在线")
                                 : Translated("上次在线：{0}", {MyMessageTool::TimeShow(lastTime)}),
                        gps);
}
