// MatsSubItem: a paint that is offered: a tap puts it on the chosen part, and buys it on its button.
#pragma once

#include "editor/cobuild/MatItem.h"

namespace engine {
class Button;
}

class MatsSubItem final : public MatItem {
    DESCRIBED(MatsSubItem)

    void Show(const Shared<MatInfo>& itemData);
    void Refresh(); // it may have been bought, or another one is looked at
    void Try();
    static void GiveUp(); // forgets a tapped paint that isn't there yet
    void Buy();

private:
    void Loading(bool isplay);
    void OnBought(const Shared<MatInfo>& info, const Json& reply);

    Ref<engine::Button> Buy_BG;
    Ref<Node> Loding_BG;
};
