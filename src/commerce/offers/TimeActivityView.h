// TimeActivityView: the page of an offer that lasts for some time, with the user in what it is about.
#pragma once

#include "commerce/shop/GoodBase.h"
#include "net/http/UntilThere.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
}
class MainHomeActivitySubExtend;

class TimeActivityView final : public brask::uikit::BaseView {
    DESCRIBED(TimeActivityView)
    TimeActivityView()
        : BaseView({.mPrefabPath = "TimeActivity/UITimeActivity",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer3}) {}

    void OnCreate() override;
    // The constructor takes no offer, so the page gets its offer only here, with the time left as
    // a span and not as a moment.
    void InitData(std::chrono::seconds left, const Shared<MainHomeActivitySubExtend>& offer);
    // Static: it needs only the label and the span, so it can be called without an open page.
    static void ShowLeft(const Ref<engine::Label>& label, std::chrono::seconds left);

private:
    bool IsForDiamonds() const;
    void AskGoods();
    void ShowGoods(const List<Shared<GoodBase>>& goods);
    void BackBtnFun();
    void BuyBtnFun();
    void OnChecked(const List<Shared<GoodBase>>& first);
    void BuyError(const Json& reply);
    Ref<engine::Label> LabelOf(const char* name) const;

    // Shared, so the offer can't vanish while the page holds it.
    Shared<MainHomeActivitySubExtend> sub_extends;
    UntilThere goods_{this};
    // Empty is not the same as 0: it means that no end is set.
    std::optional<double> end_;
};
