/*
 * Holds the parts of TolvaSdk that need more than one call: the shared instance, the checked
 * reading of the device's properties and the cancelling of notifications.
 */
#include "platform/TolvaSdk.h"

namespace tolvasdk {

DESCRIBE(TolvaSdk, Object)

Ref<TolvaSdk> TolvaSdk::getInstance() {
    static Ref<TolvaSdk> instance;
    if (!instance)
        instance = Create<TolvaSdk>();
    return instance;
}

Shared<QXPresetProperties> TolvaSdk::getQXPresetProperties() {
    Json json = Json::Parse(Native()->getQXPresetProperties()).value_or(Json());
    // Checked before FromJson, so that the error names the number. Only refresh_rate may have a
    // fraction: "59.94" passes there but throws for screen_width.
    for (const char* number : {"screen_width", "screen_height", "total_memory", "total_space",
                               "device_level", "refresh_rate", "is_simulator"})
        if (std::string text = json[number].AsText(); number == std::string_view("refresh_rate")
                                                          ? !engine::ParseNumber(text)
                                                          : !engine::ParseInteger(text))
            throw Error("the platform's properties lack the number " + std::string(number));
    return engine::FromJson<QXPresetProperties>(json);
}

void TolvaSdk::cancelNotification(const std::vector<int>& notifyIds) {
    Json ids = Json::Array();
    for (int id : notifyIds)
        ids.Append(id);
    // The ids go as one argument, a JSON array.
    Host()->Call("cancelNotification", ids);
}

} // namespace tolvasdk
