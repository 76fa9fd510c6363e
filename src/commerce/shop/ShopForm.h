// ShopForm: the parts of the shop's page, and its buttons; see ShopView.
#pragma once

#include "commerce/shop/ShopModel.h"

namespace engine {
class Badge;
class InputField;
} // namespace engine
class ShopShelves;
class ShopSift;

namespace VantaClient {

class ShopForm final : public Behaviour {
    DESCRIBED(ShopForm)

    Ref<Node> centre;
    Ref<ShopShelves> Shelves;

    void Show(ShopViewType type, bool isBack);
    void ShowTitle();
    void ChangeTitle(const std::string& id); // as if it were tapped
    void OpenFilterView(const Shared<FilterCondition>& condition);

    // -- Its buttons -----------------------------------------------------------------------------------------
    void Back();
    void OpenWishList();
    void OpenShopCart();
    void OpenSearchView();
    void OpenFilter();
    void Search();
    void ShowAll(const std::string& place); // of a kind: "2_0_0_1"

protected:
    void Created() override;
    void LateFrame() override;

private:
    void OnTitle(const std::string& id);
    void RefreshShopCount();

    bool wasUpright_ = true;

    Ref<Node> Above, Sheet; // the user, and the goods
    Ref<Node> normalTopView, searchTopView, mainView, filterView, Finding, titleContent, titleGo,
        bannerPanelContent;
    Ref<engine::Badge> CartCount;
    Ref<engine::InputField> searchInput;
    Ref<ShopSift> Sift;
};

} // namespace VantaClient
