/*
 * Tells about an item on a long press and runs the owner's callback on a click. TipBtnAdd puts the
 * behaviour on a node and SetData stores the texts, which stay there until a long press sends them
 * off.
 */
#include "animaker/TipBtn.h"

#include "config/tables/DataController.h"
#include "engine/input/Pointers.h"
#include "tasks/NewbieGuideController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(TipBtn, Behaviour)

void TipBtn::TipBtnAdd(const NodeOf& node, const std::string& name, const std::string& icon,
                       const std::string& desc, const Callback<>& shortPress) {
    auto guide = NewbieGuideController::GetInstance();
    if (!guide || !guide->NewGuideIsUse(GuideType::NewbieGuide))
        node->GetOrAdd<TipBtn>()->SetData(icon, name, desc, shortPress);
}

// Calling it again replaces the texts and the callback together, so a node used for another item
// keeps nothing of the last one.
void TipBtn::SetData(const std::string& icon, const std::string& name, const std::string& desc,
                     const Callback<>& shortPress) {
    thing_icon = icon;
    thing_name = name;
    thing_desc = desc;
    ShortPress = shortPress;
}

// The server's settings say how long is long.
void TipBtn::OnPointerDown(const engine::PointerEvent& event) {
    engine::Pointers::SetLongPressTime(event.pointer, DataController::CustomArg->longPressTime);
}

void TipBtn::OnLongPress(const engine::PointerEvent&) {
    // The texts are told apart by their places alone: icon, name, description.
    SendMessage(GameCustomEvent::OPEN_UITips_VIEW,
                std::vector<std::string>{thing_icon, thing_name, thing_desc});
}
