// FeatureMark: makes a button pale while nobody has built what it leads to; a tap answers all the same. In templates it
// names the message that opens the feature, and needs no change when that comes:
//
//   /shangchengBtn: {hub-tab: 商城, icon: shop, FeatureMark.opens: OPEN_SHOP_VIEW}
#pragma once

#include "ui/mvc/GameCustomEvent.h"

class FeatureMark final : public Behaviour {
    DESCRIBED(FeatureMark)

    static void Show(Node& button, bool isOpen); // for buttons whose way is known only later

    void Enabled() override; // each time, since scripts can bring a feature

private:
    brask::events::GameCustomEvent opens{};
};
