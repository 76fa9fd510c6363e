// TipBtn: on an item's picture; a long press tells what the item is.
#pragma once

#include "core/util/NodeOf.h"
#include "engine/input/PointerEvent.h"

class TipBtn final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(TipBtn)

    // Not while the newbie guide runs.
    static void TipBtnAdd(const NodeOf& node, const std::string& name, const std::string& icon,
                          const std::string& desc, const Callback<>& shortPress = {});
    void SetData(const std::string& icon, const std::string& name, const std::string& desc,
                 const Callback<>& shortPress = {});
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnLongPress(const engine::PointerEvent&) override;
    void OnPointerClick(const engine::PointerEvent&) override { ShortPress(); }

private:
    std::string thing_icon, thing_name, thing_desc;
    Callback<> ShortPress;
};
