/*
 * Sends a named event to analytics, with the given properties added to the device's state.
 */
#include "account/Funnel.h"

#include "app/BGK.h"
#include "platform/PalluPlatformSDK.h"

Json Funnel(const std::string& eventName,
            std::initializer_list<std::pair<std::string_view, Json>> properties) {
    // Without a boot object the device counts as not new.
    auto boot = brask::BGK::Instance();
    Json all = Json::Object({{"newDevice", ToText(boot && boot->mIsNewDevice)}});
    for (const auto& [name, value] : properties)
        all.Set(name, value);
    PalluPlatformSDK::GetInstance()->TaEvent(eventName, all);
    return all;
}
