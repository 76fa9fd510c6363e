// CommonBuyView: the question of CommonBuyController.
#pragma once

#include "engine/controls/ListRow.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class ListView;
} // namespace engine
class BuyQuestion;

class CommonBuyView final : public brask::uikit::BaseView {
    DESCRIBED(CommonBuyView)
    CommonBuyView()
        : BaseView({.mPrefabPath = "Common/UICommonBuy", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    // Expects an Any that holds a Shared<BuyQuestion>; called again on an open view when its goods
    // were fetched anew.
    void OnShowData(const Any& question) override;
    void SetBusy(bool isBuying); // it can't be answered then
    // The controller reads it before it buys, takes new prices or reports a question as left.
    bool IsBusy() const;

private:
    void ShowTexts();
    void Leave();
    void OnMoney(const Any& money);
    Ref<engine::ListRow> RowOf(const Ref<engine::ListView>& list, int index);

    // Null until the first OnShowData.
    Shared<BuyQuestion> question_;
    Ref<engine::Button> buy_;
};
