// TShowView1: the page over a fashion show: whose look is on the catwalk, all looks with their prices, and the way
// to walk about instead.
#pragma once

#include "ui/mvc/BaseView.h"

namespace engine {
class ListRow;
class ListView;
} // namespace engine

class TShowView1 final : public brask::uikit::BaseView {
    DESCRIBED(TShowView1)
    TShowView1() : BaseView({.mPrefabPath = "SceneModule/UITshow"}) {}

    void OnCreate() override;
    void ShowTshowTaoZhuangItem(int look);
    void ShowMode();    // once there is a list of looks, too
    void ShowPrices();  // that have changed
    void ShowCurrent(); // in the open list

private:
    void ButtonClick(); // watches, or walks about
    void GoodsClick();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void Fill(const Ref<Node>& card, int look);

    Ref<Node> changeBtn, goodsBtn, zhuangItem, goodsPlane;
    int onCard_ = 0; // whose look it is
};
