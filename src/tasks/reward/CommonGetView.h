// CommonGetView: the page that shows what the user has got. Coins and diamonds fly to the purse.
#pragma once

#include "core/util/Latest.h"
#include "ui/mvc/BaseView.h"

class Attach;
class GoodBase;
class RewardData;
namespace engine {
class Label;
class Picture;
} // namespace engine

class CommonGetView final : public brask::uikit::BaseView {
    DESCRIBED(CommonGetView)
    CommonGetView()
        : BaseView({.mPrefabPath = "Common/UICommonGet", .mRootNodeLayer = UILayer::System}) {}

    // See CommonGetController. In the shop the user may put a single garment on.
    void Open(const Any& goods, const Callback<>& confirm, bool isShop, const Callback<>& close);
    void Open_Reward(const Shared<RewardData>& reward, const Callback<>& confirm);
    Callback<> closeAction; // for when it has closed

    void OnCreate() override;

private:
    bool HasShownFor(double seconds) const;
    void OnBeside();
    void Answer(Callback<> CommonGetView::* action);
    void Begin(const Callback<>& confirm);
    void ShowGoods(const List<Shared<GoodBase>>& goods, const Map<std::string, int>& numbers,
                   bool isShop);
    void ShowRewards(const RewardData& reward);
    Ref<engine::Picture> AddCell(const std::string& name, const Text& id);
    void ShowFromStart();
    void SetConfirmText(const std::string& text);
    void ShowMoney();
    void ShowPurse(int coins, int diamonds);
    void Fly(const char* icon, const char* purse);

    Ref<Node> elementListContent, elementItemPrefab, cancelBtn, currency;
    Ref<engine::Label> confirmText;
    Ref<Attach> attach;
    Callback<> confirmAction, cancelAction;
    Latest shown_{this};
    double begunAt_ = 0;
};
