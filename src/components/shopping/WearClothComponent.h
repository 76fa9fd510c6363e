// WearClothComponent: a rack of clothes in a shop, which one can try on and buy.
#pragma once

namespace VantaClient {
class UserClothElementData;
}

class WearClothComponent final : public Behaviour {
    DESCRIBED(WearClothComponent)

    // What its area sells; its own clothes are among them.
    void RequestComplete(const List<Shared<VantaClient::UserClothElementData>>& clothes);
};
