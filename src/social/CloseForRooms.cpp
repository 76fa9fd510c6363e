#include "social/CloseForRooms.h"

#include "ui/mvc/EnumUIView.h"

void CloseForRooms(brask::uikit::BaseController& controller, const Callback<>& close) {
    auto leave = [&controller, close](const Any&) {
        if (!controller.GetView(EnumUIView::UIDDTView)) // the hall of shows leads back
            close();
    };
    controller.BindMsg(brask::events::GameCustomEvent::OPEN_LOAD_VIEW, {&controller, leave});
}
