// TimeActivityControl: an offer of the shop that lasts for some time: one of a thing and two of another, cheaper together.
//
//   SendMessage(GameCustomEvent::Open_TimeActivityView, OfferOpening{timeLeft, offer});
#pragma once

#include "ui/mvc/BaseController.h"

class TimeActivityView;

class TimeActivityControl final : public brask::uikit::BaseController {
    DESCRIBED(TimeActivityControl)

    void Init() override;

private:
    void open_TimeActivityView(const Any& data);
    void close_TimeActivityView();

    Ref<TimeActivityView> timeActivityView;
};
