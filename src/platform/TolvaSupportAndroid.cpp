/*
 * Passes calls to the device by method name and turns each result into plain Json, so that callers
 * needn't handle failures. A listener is made known to the host by the name of its node alone.
 */
#include "platform/TolvaSupportAndroid.h"

#include "platform/TolvaSdkListener.h"

namespace tolvasdk {

DESCRIBE(TolvaSupportAndroid, Object)

Ref<TolvaSupportAndroid> TolvaSupportAndroid::getInstance() {
    static Ref<TolvaSupportAndroid> instance;
    if (!instance)
        instance = Create<TolvaSupportAndroid>();
    return instance;
}

void TolvaSupportAndroid::setListener(const Ref<TolvaSdkListener>& listener) {
    if (!listener)
        return Log::Error("set TolvaSdkListener error, listener is null");
    const std::string& name = listener->ThisNode().Name();
    Log::Info("setListener " + name);
    Call("setReceiverName", name);
}

// A failed call is logged as a warning and comes back as a null Json.
Json TolvaSupportAndroid::Answer(const Result<Json>& result) {
    if (!result)
        Log::Warning(result.error());
    return result.value_or(Json());
}

} // namespace tolvasdk
