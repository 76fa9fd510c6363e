/*
 * Passes requests for advertisements to the device by method name and hands its news to listeners.
 * Answers come back through OnNews as JSON text; a load or show that can't even be asked for is
 * raised as failed news on the spot, so listeners handle both alike.
 */
#include "platform/AdvertService.h"

#include "engine/device/Device.h"

DESCRIBE(AdvertService, Singleton<AdvertService>, METHODS(OnNews))

using engine::Device;

void AdvertService::Start(const std::string& appId,
                          const Map<std::string, std::string>& customMap) {
    Json custom = Json::Object();
    for (const auto& [name, value] : customMap)
        custom.Set(name, value);
    if (auto started = Device::Call("startAdverts", appId, custom); !started)
        Log::Warning(started.error()); // without it there are no advertisements
}

void AdvertService::Load(const std::string& unit) {
    if (auto asked = Device::Call("loadAdvert", unit); !asked)
        news(AdvertNews::LoadFailed, unit);
}

bool AdvertService::Has(const std::string& unit) const {
    // A call that fails counts as no clip, just like an answer of false.
    auto has = Device::Call("hasAdvert", unit);
    return has && has->AsBool();
}

void AdvertService::Show(const std::string& unit, const std::string& sceneId) {
    if (auto shown = Device::Call("showAdvert", unit, sceneId); !shown)
        news(AdvertNews::ShowFailed, unit);
}

void AdvertService::OnNews(const std::string& json) {
    // Text that can't be parsed becomes an empty Json, which ends in the warning below.
    Json told = Json::Parse(json).value_or(Json());
    if (auto what = ParseEnum<AdvertNews>(told["news"].AsText()))
        news(*what, told["unit"].AsText());
    else
        Log::Warning("unknown news of advertisements: " + json);
}
