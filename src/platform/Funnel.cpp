/*
 * Builds one object from newDevice, written as text, and the caller's properties, hands it to
 * TaEvent and returns that same object.
 */
#include "platform/Funnel.h"

#include "config/GameDefine.h"
#include "platform/PalluPlatformSDK.h"

Json Funnel(const std::string& eventName,
            std::initializer_list<std::pair<std::string_view, Json>> properties) {
    Json all = Json::Object({{"newDevice", ToText(GameDefine::IsNewDevice)}});
    for (const auto& [name, value] : properties)
        all.Set(name, value);
    PalluPlatformSDK::GetInstance()->TaEvent(eventName, all);
    return all;
}
