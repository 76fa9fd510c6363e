#include "animaker/TipBtn.h"

#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(TipBtn, Behaviour)

void TipBtn::SetData(const std::string& icon, const std::string& name, const std::string& desc,
                     const Callback<>& shortPress) {
    thing_icon = icon;
    thing_name = name;
    thing_desc = desc;
    ShortPress = shortPress;
}

void TipBtn::OnLongPress(const engine::PointerEvent&) {
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        brask::events::GameCustomEvent::OPEN_UITips_VIEW,
        std::vector<std::string>{thing_icon, thing_name, thing_desc});
}
