// HubMessages: opens what the hub's entries lead to. Where nobody answers yet, a toast says so.
#pragma once

#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

class HubMessages {
public:
    template <class... A>
    static void Open(brask::events::GameCustomEvent page, const A&... data) {
        auto bus = brask::uikit::Emvc::Inst()->EventBus();
        if (bus->HasEventType(page))
            bus->Broadcast(page, data...);
        else
            SayNotOpen();
    }
    static void SayNotOpen() { UniversalHnit::Show(1.5f, "暂未开放"); }
};
