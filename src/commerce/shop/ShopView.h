// ShopView: the shop. Its first page has a row for each kind of goods, the second-level one all of a kind or what was
// found; above both stands the user with what they put on. ShopController opens it, and its pages.
#pragma once

#include "commerce/shop/ShopModel.h"
#include "core/timers/Retry.h"
#include "ui/mvc/BaseView.h"

namespace VantaClient {
class ShopForm;
}

class ShopView final : public brask::uikit::BaseView {
    DESCRIBED(ShopView)
    ShopView()
        : BaseView({.mPrefabPath = "Shop/UIShop",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCovers = Covers::Pages}) {}

    static PerWorld<bool> IsFromMycenter; // the user's own page opened it, and comes back

    void Begin(); // with what is new today
    enum class Way { On, Back };
    void OpenView(ShopViewType type, Way way = Way::On);
    void OpenFilterView(const Shared<FilterCondition>& condition);
    void ChangeTitle(const std::string& id);
    Ref<Node> Centre() const; // where the second-level page stands
    void OnHide();            // leads back where the user came from

    Listeners<> turned; // to another page, or another list

protected:
    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

private:
    void OpenWhatIsBehind();
    void AskTitles();
    void ShowTitle();
    void OnRows();
    void OpenTimeActivity();
    void ShowTimeActivity();

    Ref<VantaClient::ShopForm> form;
    Retry titlesAgain{this, 1}; // after a refusal
    bool isActivity = false;    // an offer may come with the next rows
};
