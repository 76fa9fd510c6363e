// TolvaSupportAndroid: calls the methods of the publisher's platform by their names in the host
// activity. On a desktop PlatformStandIn answers.
#pragma once

#include "engine/device/Device.h"

namespace tolvasdk {

class TolvaSdkListener;

class TolvaSupportAndroid final : public Object {
    DESCRIBED(TolvaSupportAndroid)

    static Ref<TolvaSupportAndroid> getInstance();

    void setListener(const Ref<TolvaSdkListener>& listener);

    // Null from a method that returns nothing, and when there is none of that name.
    template <class... A>
    Json Call(const std::string& method, const A&... arguments) {
        return Answer(engine::Device::Call(method, arguments...));
    }

private:
    static Json Answer(const Result<Json>& result);
};

} // namespace tolvasdk
