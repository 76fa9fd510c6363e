/*
 * Shows a priced question and hands the user's answer to CommonBuyController. OnShowData takes the
 * question, frees the button and fills the texts and the list; the controller calls it again when
 * prices change under an open view. The busy state lives in the buy button alone: the controller
 * sets it around an order, and meanwhile the user can't leave and the texts stay as they are.
 */
#include "commerce/dialog/CommonBuyView.h"

#include "commerce/dialog/BuyQuestion.h"
#include "commerce/dialog/CommonBuyController.h"
#include "commerce/dialog/GoodsCell.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/Label.h"

DESCRIBE(CommonBuyView, brask::uikit::BaseView)

using engine::Button, engine::Label, engine::ListRow, engine::ListView;

void CommonBuyView::OnCreate() {
    BaseView::OnCreate();
    buy_ = mFrameObj->FindDeep("Buy")->Get<Button>();
    buy_->clicked.Add({this, [] { CommonBuyController::GetInstance()->Buy(); }});
    for (const char* no : {"No", "Behind"})
        mFrameObj->FindDeep(no)->Get<Button>()->clicked.Add({this, &CommonBuyView::Leave});
    BindMsg(GameCustomEvent::CalculateMoneyEvent, {this, &CommonBuyView::OnMoney});
}

void CommonBuyView::SetBusy(bool isBuying) { buy_->SetBusy(isBuying); }
bool CommonBuyView::IsBusy() const { return buy_->IsBusy(); }
void CommonBuyView::Leave() {
    // This holds back only the user's own taps; the controller can still close the view during an
    // order.
    if (!IsBusy())
        CommonBuyController::GetInstance()->Leave();
}

// What is missing changes with the user's money.
void CommonBuyView::OnMoney(const Any&) {
    // The message may come before the first question. During an order the purse may already be
    // charged: of 100 coins with a sum of 60 it would hold 40, and ShowTexts would take off 60
    // again and say that the money is short.
    if (question_ && !IsBusy())
        ShowTexts();
}

void CommonBuyView::OnShowData(const Any& question) {
    question_ = question.As<Shared<BuyQuestion>>();
    SetBusy(false);
    ShowTexts();
    auto things = mFrameObj->FindDeep("Things");
    const int count = int(question_->goods.size());
    constexpr float cell = 226,
                    gap = 24; // up to three stand in the middle, more of them can be pushed
    const float shown = float(std::min(count, 3));
    auto size = things->Get<engine::LayoutSize>();
    // One of the goods gives a width of 226, two give 2 * 226 + 24 = 476, three give 726. Five
    // still give 726, while the list gets all five to scroll through. The height stays as the
    // template has it.
    size->SetLeast({shown * cell + (shown - 1) * gap, size->Least().y});
    size->SetPreferred(size->Least());
    things->Get<ListView>()->Start(count, this, &CommonBuyView::RowOf);
}

void CommonBuyView::ShowTexts() {
    const int count = int(question_->goods.size());
    auto text = [this](const char* name) { return mFrameObj->FindDeep(name)->Get<Label>(); };
    text("Title")->SetText(question_->isWorn ? Translated("以下商品未拥有请购买")
                           : count == 1      ? Translated("购买这件商品？")
                                             : Translated("购买这{0}件商品？", {ToText(count)}));
    const auto& purse = *MainAccountData::Instance()->userBase;
    // Below zero means that this kind is short: 50 coins against a sum of 80 leave -30. One short
    // kind is enough for the warning; otherwise only kinds that are being spent are named.
    const int coins = purse.jb - question_->coins, diamonds = purse.zs - question_->diamonds;
    const std::string leftCoins = MainAccountData::MoneyNumShow(coins),
                      leftDiamonds = MainAccountData::MoneyNumShow(diamonds);
    text("More")->SetText(coins < 0 || diamonds < 0  ? Translated("你的货币不足")
                          : question_->diamonds == 0 ? Translated("买完还剩{0}金币", {leftCoins})
                          : question_->coins == 0
                              ? Translated("买完还剩{0}钻石", {leftDiamonds})
                              : Translated("买完还剩{0}金币和{1}钻石", {leftCoins, leftDiamonds}));
    buy_->ThisNode()
        .GetBelow<Label>(engine::Inactive::Include)
        ->SetText(Translated(question_->isWorn ? "购买并保存"
                             : count == 1      ? "买下它"
                                               : "买下它们"));
    // A single piece already shows its price in its cell, so the sum would say it twice. Two
    // pieces at 30 cost 60, which differs from the price of 30, and the sum shows. The count is
    // tested first, which keeps goods[0] within the list.
    const bool isOne =
        count == 1 && question_->coins + question_->diamonds == question_->goods[0]->Price();
    auto sum = mFrameObj->FindDeep("Sum");
    sum->SetActive(!question_->isWorn && !isOne);
    PriceTag::ShowSum(sum->Find("Coins")->Get<PriceTag>(), question_->coins,
                      sum->Find("Diamonds")->Get<PriceTag>(), question_->diamonds);
}

Ref<ListRow> CommonBuyView::RowOf(const Ref<ListView>& list, int index) {
    if (index < 0 || index >= int(question_->goods.size()))
        return {};
    auto row = list->NewRow("item");
    const auto& goods = question_->goods[std::size_t(index)];
    row->Get<GoodsCell>()->Show(goods);
    auto isIt = [&](const auto& line) { return line->goods_id == goods->goods_id; };
    // The search finds a line, because BuyQuestion::Take puts goods in the list only along with
    // their line.
    const int number = (*std::ranges::find_if(question_->lines, isIt))->goods_num;
    auto many = row->ThisNode().Find("Cell/Many");
    many->SetActive(number > 1);
    many->GetBelow<Label>(engine::Inactive::Include)->SetText("x" + ToText(number));
    return row;
}
