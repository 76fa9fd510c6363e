// PalluPlatformSDK: the publisher's platform: login, payment, sharing and analytics, behind one
// wrapper.
#pragma once

#include "core/Singleton.h"

class PalluPlatformSDK : public Singleton<PalluPlatformSDK> {
    DESCRIBED(PalluPlatformSDK)

    void SDKInit(const Callback<>& success, const Callback<>& fail, bool appIsStart);
    // An analytics event; `properties` is a JSON object, or "" for none.
    void TaEvent(const std::string& eventName, const std::string& properties = "");
    void TaEvent_View(const std::string& viewName, bool entering, float duration);
    void enableFloatBall(bool enable);
};
