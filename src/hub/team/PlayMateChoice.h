// PlayMateChoice: the base of the controllers whose page lets a team choose something. The page closes when the
// user goes on to a room.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/EnumUIView.h"

class PlayMateChoice : public brask::uikit::BaseController {
    DESCRIBED(PlayMateChoice)

protected:
    using Event = brask::events::GameCustomEvent;
    void Bind(EnumUIView page, Event opens, Event closes);
    virtual void Forget() = 0; // drops the page's lists: people come, go, and become friends

private:
    void OnOpenView();
    void OnCloseView();

    EnumUIView page_{};
    Ref<brask::uikit::BaseView> mView;
};
