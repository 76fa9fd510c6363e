// TimeActivityControl: an offer of the shop that lasts for some time: one of a thing and two of another, cheaper together.
// Open_TimeActivityView brings it:
//
//   std::vector<Any>{std::chrono::seconds left, Shared<MainHomeActivitySubExtend> offer, int(TimeActivityControl::ByItself)}
#pragma once

#include "ui/mvc/BaseController.h"

class TimeActivityView;

class TimeActivityControl final : public brask::uikit::BaseController {
    DESCRIBED(TimeActivityControl)

    enum Mode { Tapped, ByItself };

    void Init() override;

private:
    void open_TimeActivityView(const Any& data);
    void close_TimeActivityView();

    Ref<TimeActivityView> timeActivityView;
};
