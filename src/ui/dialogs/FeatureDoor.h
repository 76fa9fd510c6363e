// FeatureDoor: opens the page of a feature by its message. Where nobody answers yet, a toast says so.
//
//   FeatureDoor::Open(GameCustomEvent::OPEN_SHOP_VIEW);
#pragma once

#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

class FeatureDoor {
public:
    static bool IsOpen(EnumId message) {
        return brask::uikit::Emvc::Inst()->EventBus()->HasEventType(message);
    }
    template <class... A>
    static void Open(EnumId message, const A&... data) {
        if (IsOpen(message))
            brask::uikit::Emvc::Inst()->EventBus()->Broadcast(message, data...);
        else
            SayNotOpen();
    }
    static void SayNotOpen() { UniversalHnit::Show(1.5f, "暂未开放"); }
};
