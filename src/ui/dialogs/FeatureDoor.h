// FeatureDoor: what users read where a tap leads to something that nobody has built yet.
//
//   FeatureDoor::Open(GameCustomEvent::OPEN_SHOP_VIEW);  // a page, by its message
//   void ShareManager::ShareRoom(const std::string&) { FeatureDoor::NotYetBuilt(); }
//
// A page that closes on the way asks whether there is one:
//
//   if (FeatureDoor::Leads(chatAction)) Close();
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
    static void SayNotOpen() {
        ++closed_;
        UniversalHnit::Show(1.5f, "暂未开放");
    }
    // The body of a function that users ask for. What runs on the way to other things has the plain one.
    static void NotYetBuilt(std::source_location place = std::source_location::current()) {
        engine::NotYetBuilt(place);
        SayNotOpen();
    }
    // Goes there. False: the user has read that it isn't open, and the page should stay as it is.
    static bool Leads(const Callback<>& go) {
        int before = closed_;
        go();
        return closed_ == before;
    }

private:
    static inline int closed_ = 0; // how often a door was
};
