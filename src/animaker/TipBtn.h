// TipBtn: a button on an item's picture; a long press tells what the item is.
#pragma once

class TipBtn final : public Behaviour {
    DESCRIBED(TipBtn)

    void SetData(const std::string& icon, const std::string& name, const std::string& desc,
                 const Callback<>& shortPress = {});
};
