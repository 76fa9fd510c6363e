/*
 * Fills the page of collected pieces and sells the missing ones. Init stores the activity and
 * passes the data to Show, which draws icons, cells and button from m_chipCollectData. A tap on
 * the button gives a hint, claims for free or asks the user to confirm a price, depending on that
 * data. A purchase marks the local copy as owned and redraws it, while a refusal fetches fresh
 * data; both compare activity_id, because the page may show another activity by the time a reply
 * comes.
 */
#include "inventory/events/ChipCollectView.h"

#include "commerce/offers/TimeActivityView.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodsOrder.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inventory/events/ChipCollectController.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RewardData.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>

DESCRIBE(ChipCollectView, brask::uikit::BaseView)
DESCRIBE(ChipCollectMono, Behaviour,
         FIELDS(Time, Icons, Pieces, item, Found, m_timeEnd_text, m_click_but),
         METHODS(ClickEvent, Close))
DESCRIBE(ChipCollectItem, Behaviour, FIELDS(haveicon, noicon, raw_icon, Name))

void ChipCollectMono::Close() { SendMessage(GameCustomEvent::ChipCollectView_Close); }

// -- What there is ---------------------------------------------------------------------------------------------------

void ChipCollectMono::Init(std::chrono::seconds left, const std::string& activityId,
                           const Shared<ChipCollectData>& data) {
    activity_id = activityId;
    Time->SetActive(left.count() > 0);
    TimeActivityView::ShowLeft(m_timeEnd_text, left);
    Show(data);
}

// The data must not be null: the three steps below read it unchecked. It is stored first because
// they take it from the member.
void ChipCollectMono::Show(const Shared<ChipCollectData>& data) {
    m_chipCollectData = data;
    ShowIcons();
    SetPieceItem();
    ShowButton();
}

void ChipCollectMono::ShowIcons() {
    const auto& names = m_chipCollectData->icons;
    // Runs over the slots of the template, not the names: with five slots and three names the last
    // two are hidden, and names beyond the fifth would not be shown.
    for (int i = 0; i < Icons->ChildCount(); ++i) {
        auto slot = Icons->Child(i);
        const bool isUsed = std::size_t(i) < names.size();
        slot->SetActive(isUsed);
        if (isUsed)
            PictureLoader::Show(slot->Find("Picture")->Get<engine::Picture>(),
                                names[std::size_t(i)], DownType::Texture);
    }
}

void ChipCollectMono::SetPieceItem() {
    const auto& pieces = m_chipCollectData->piece_list;
    // As counting starts at 1, shown - 1 is the number of pieces. Three pieces of which two have a
    // count end with shown at 4 and the text says 2 of 3.
    int shown = 1, found = 0; // the first child is the one to copy
    for (const auto& piece : pieces) {
        if (!piece)
            continue;
        // Cells from an earlier call are used again, and a copy is made just when they run out.
        auto cell =
            shown < Pieces->ChildCount() ? Pieces->Child(shown) : item->CopyAs("piece", Pieces);
        cell->SetActive(true);
        cell->Get<ChipCollectItem>()->Show(*piece);
        found += piece->count != 0;
        ++shown;
    }
    Found->SetText(Format(Translated("找到了{0}个，一共{1}个"), found, shown - 1));
    // Hides cells left from a longer list: after five pieces, a list of three leaves children 4
    // and 5 to switch off.
    for (; shown < Pieces->ChildCount(); ++shown)
        Pieces->Child(shown)->SetActive(false);
}

void ChipCollectItem::Show(const PieceListData& piece) {
    const bool isOwned = piece.count != 0;
    haveicon->SetActive(isOwned);
    noicon->SetActive(!isOwned);
    PictureLoader::Show(raw_icon, isOwned ? piece.piece_icon : piece.piece_icon_nohave,
                        DownType::Texture);
    ShowTranslated(Name, piece.piece_name);
}

// -- Buying the rest -------------------------------------------------------------------------------------------------

static int PriceOf(const ChipCollectData& data) { return std::max(0, engine::ToInt(data.one)); }

static void TellAnalytics(const char* what) {
    PalluPlatformSDK::GetInstance()->TaEvent("ChipCollect",
                                             Json::Object({{"openChipCollect", what}}));
}

void ChipCollectMono::ShowButton() {
    const int status = m_chipCollectData->status;
    auto label = m_click_but->ThisNode().Find("Label")->Get<engine::Label>();
    const int price = PriceOf(*m_chipCollectData);
    // A status outside the enum reads as owned too, and the button is then disabled below.
    label->SetText(status == ChipCollectData::ToBeFound ? Translated("在哪里找")
                   : status != ChipCollectData::ForSale ? Translated("已拥有")
                   : price > 0 ? Translated("用{0}钻石补齐", {MainAccountData::MoneyNumShow(price)})
                               : Translated("领取奖励"));
    m_click_but->SetInteractable(status == ChipCollectData::ForSale ||
                                 status == ChipCollectData::ToBeFound);
}

void ChipCollectMono::ClickEvent() {
    TellAnalytics("点击够买按钮");
    if (m_chipCollectData->status == ChipCollectData::ToBeFound)
        return Toast("Find the lost pieces of the puzzie in the world.");
    const int price = PriceOf(*m_chipCollectData);
    // Nothing to pay, so neither the purse nor the confirmation is involved.
    if (price == 0)
        return Buy(true);
    // If the purse says no, the dialog doesn't open and no request is sent.
    if (Purse::CanPay(0, price))
        HintBillboard::Show("购买碎片",
                            Translated("{0}钻石", {MainAccountData::MoneyNumShow(price)}),
                            {this, &ChipCollectMono::Buy});
}

void ChipCollectMono::Buy(const bool& isSure) {
    if (!isSure)
        return;
    // Keeps the id for which the request was made, as activity_id may have changed when the reply
    // arrives.
    auto bought = [this, id = activity_id](const Shared<RewardData>& reward) {
        OnBought(id, reward);
    };
    ChipCollectProxy::PieceCollectReward(activity_id, {this, bought},
                                         {this, &ChipCollectMono::OnRefused});
}

void ChipCollectMono::OnBought(const std::string& activityId, const Shared<RewardData>& reward) {
    // Comes before the check of the id, so the user hears of the purchase even if the page has
    // moved on. A null reward still counts as bought and gets a plain toast.
    if (reward)
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    else
        Toast("购买成功");
    TellAnalytics("碎片够买成功");
    if (activityId != activity_id) // the page shows another activity by now
        return;
    m_chipCollectData->status = ChipCollectData::Owned;
    // Raises counts of 0 to 1 and leaves higher ones, so each cell is drawn as owned without
    // another request. The icons don't depend on this and aren't redrawn.
    for (const auto& piece : m_chipCollectData->piece_list)
        if (piece)
            piece->count = std::max(piece->count, 1);
    SetPieceItem();
    ShowButton();
}

void ChipCollectMono::OnRefused(const Json& reply) {
    GoodsOrder::SayRefused(reply);
    // Takes the id at the time of the refusal, so the page that is shown now gets refreshed, and a
    // reply for one shown before is dropped.
    auto now = [this, id = activity_id](const Shared<ChipCollectData>& data) {
        if (id == activity_id)
            Show(data);
    };
    ChipCollectProxy::GetPieceCollectEnter(activity_id, {this, now}); // another phone may have them
}
