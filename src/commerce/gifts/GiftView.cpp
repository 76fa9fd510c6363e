/*
 * Lists the gifts, lets the user choose one and a number, and sends the order. GetGiftList fills
 * the cells through CreateItem, which turns one toggle on; a cell's PickOn passes its gift to
 * ChangeUIItem. After a change of gift, number or purse, ShowNumTxt brings the buttons and the
 * price up to date. GiftFun checks the purse and asks the server, and what follows on the answer
 * works without the page.
 */
#include "commerce/gifts/GiftView.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/gifts/GiftSending.h"
#include "commerce/gifts/UIGiftCtr.h"
#include "commerce/payment/Purse.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/rows/ThingRows.h"
#include "engine/base/Numbers.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"
#include "proto/records/MasterData.h"
#include "room/RoomSync.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftTrigger.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/widgets/GenderSign.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(GiftView, Behaviour,
         FIELDS(obj_item, rawImage_icon, txt_name, Kind, txt_num, Price, Free, Room, Less, More,
                Give, Failed),
         METHODS(CloseView, AddNum, ReduceNum, GiftFun))
DESCRIBE(GiftUiItem, Behaviour, FIELDS(Cell, rawImage_icon, txt_name, txt_has, Price, Free),
         METHODS(PickOn))

using brask::uikit::Emvc;

// -- What things cost --------------------------------------------------------------------------------------------

static bool IsOwned(const CFG_Vantor_Gifts& gift) { return gift.gift_count > 0; }

namespace {
struct Cost {
    int coins = 0, diamonds = 0;
};
} // namespace
// A gift that the user owns costs nothing. Otherwise the price in coins wins, and diamonds count
// only if that is 0: with 30 coins and 5 diamonds, three of them cost 90 coins and no diamonds.
static Cost CostOf(const CFG_Vantor_Gifts& gift, int number) {
    auto all = [&](const std::string& price) {
        constexpr long long Most = std::numeric_limits<int>::max();
        // Multiplied as long long and then capped: 2,000,000,000 times 2 doesn't fit an int and
        // becomes 2,147,483,647. A negative price counts as 0.
        return int(
            std::min(std::max(engine::ToInt(price), 0) * static_cast<long long>(number), Most));
    };
    if (IsOwned(gift))
        return {};
    int coins = all(gift.gifts_jb);
    return {coins, coins > 0 ? 0 : all(gift.gifts_zs)};
}

static void ShowCost(Cost cost, const Ref<PriceTag>& price) {
    // A cost of nothing at all is shown as 0 coins.
    bool isCoins = cost.diamonds == 0;
    price->Show(isCoins ? cost.coins : cost.diamonds,
                isCoins ? PriceTag::Coins : PriceTag::Diamonds);
}

// -- One of them -------------------------------------------------------------------------------------------------

void GiftUiItem::SetData(const Shared<CFG_Vantor_Gifts>& gift) {
    cFG_Vantor_Gifts = gift;
    const bool isOwned = IsOwned(*gift);
    Cell->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(gift->gifts_id)));
    PictureLoader::Show(rawImage_icon, gift->gifts_icon, DownType::Texture);
    ShowTranslated(txt_name, gift->gifts_name);
    ShowCost(CostOf(*gift, 1), Price);
    Price->ThisNode().SetActive(!isOwned);
    Free->SetActive(isOwned);
    txt_has->SetActive(isOwned);
    txt_has->GetBelow<engine::Label>(Inactive::Include)->SetText("x" + ToText(gift->gift_count));
}

void GiftUiItem::PickOn(bool isOn) {
    // A toggle that goes off chooses nothing; the one that goes on brings the new gift.
    if (!isOn)
        return;
    ConstantUtils::ZsPalluPlatformSDKEvent("inscene_click_givegift_select");
    ThisNode().GetAbove<GiftView>()->ChangeUIItem(cFG_Vantor_Gifts);
}

// -- The page ----------------------------------------------------------------------------------------------------

void GiftView::Created() {
    GetGiftList();
    Failed->Get<engine::Button>()->clicked.Add({this, &GiftView::GetGiftList});
    // A change of the purse may decide whether the chosen number can be paid, so the price is
    // drawn again.
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CalculateMoneyEvent,
                                          {this, &GiftView::OnMoney});
    ShowNumTxt();
}

void GiftView::SetData(const Shared<MasterData>& whom, ESendGiftType how) {
    otherdata = whom;
    eSendGiftType = how;
    Kind->SetActive(false); // it isn't known yet
    ShowWhom();
    // The title and the picture show what the caller knows until the answer reaches OnWhom.
    whom_.Ask(whom->user_id);
}
void GiftView::OnWhom(const Shared<JsonUserInfoData>& user) {
    // This writes into the record that SetData got, so others who share it see the new name, too.
    otherdata->nickname = user->nickname;
    otherdata->avatar = user->avatar;
    GenderSign::Show(Kind, user->gender);
    ShowWhom();
}

void GiftView::ShowWhom() {
    const auto& whom = *otherdata;
    txt_name->SetText(whom.nickname.empty()
                          ? Translated("礼物")
                          : Translated("给{0}的礼物", {engine::PeersText(whom.nickname)}));
    PictureLoader::ShowHead(rawImage_icon, whom.avatar, whom.user_id);
}

void GiftView::GetGiftList() {
    // Trying again is offered only if there is nothing to show. If a later refresh fails, the old
    // cells stay usable.
    auto refused = [this](const Json&) { Failed->SetActive(cells_.empty()); };
    Failed->SetActive(false);
    SharedCall::Ask(PROTOCOLS::giftsList, {},
                    SharedCall::Read("gifts_list.list", Callback<List<Shared<CFG_Vantor_Gifts>>>(
                                                            this, &GiftView::CreateItem)),
                    {this, refused});
}

void GiftView::CreateItem(const List<Shared<CFG_Vantor_Gifts>>& gifts) {
    for (const auto& cell : std::exchange(cells_, {}))
        DestroyNow(cell);
    const std::string chosen = cFG_Vantor_Gifts ? std::string(cFG_Vantor_Gifts->gifts_id) : "";
    Ref<Node> stays; // the chosen gift stays chosen, or the next tap would give another
    // Sorted by how many the user owns, the most first. Equal counts keep the server's order: 0,
    // 3, 0, 5 becomes 5, 3, 0, 0, with the zeros as they came.
    std::multimap<int, Shared<CFG_Vantor_Gifts>, std::greater<>> sorted;
    for (const auto& gift : gifts)
        sorted.emplace(gift->gift_count, gift);
    for (const auto& [owned, gift] : sorted) {
        auto cell = cells_.emplace_back(obj_item->ThisNode().Copy(obj_item->ThisNode().Parent()));
        cell->SetActive(true);
        cell->Get<GiftUiItem>()->SetData(gift);
        if (gift->gifts_id == chosen)
            stays = cell;
    }
    // Without an earlier choice, or if that gift is gone from the list, the first cell is taken.
    if (!cells_.empty())
        (stays ? stays : cells_.front())->Get<engine::Toggle>()->SetOn(true);
    NewbieGuideConfig::Offer(&ThisNode());
}

void GiftView::ChangeUIItem(const Shared<CFG_Vantor_Gifts>& gift) {
    // Another gift starts at 1 again. The same one, from a refreshed list, keeps the number, but
    // no more than are owned: 5 becomes 3 if 3 are left. If none are left it has to be bought, and
    // the number stays.
    if (!cFG_Vantor_Gifts || cFG_Vantor_Gifts->gifts_id != gift->gifts_id)
        num = 1;
    else if (IsOwned(*gift))
        num = std::min(num, gift->gift_count);
    cFG_Vantor_Gifts = gift;
    ShowNumTxt();
}

void GiftView::ShowNumTxt() {
    const auto& gift = cFG_Vantor_Gifts;
    txt_num->SetText(ToText(num));
    // AddNum and ReduceNum don't check the range themselves. It is kept here, by switching the
    // buttons off at 1 and at the number owned; a gift to be bought has no upper end here.
    Less->SetInteractable(gift && num > 1);
    More->SetInteractable(gift && (!IsOwned(*gift) || num < gift->gift_count));
    Give->SetInteractable(bool(gift));
    Price->ThisNode().SetActive(gift && !IsOwned(*gift));
    Free->SetActive(gift && IsOwned(*gift));
    Room->SetActive(bool(gift));
    if (!gift)
        return;
    auto cost = CostOf(*gift, num);
    ShowCost(cost, Price);
    // Only the price tag shows that money is lacking. The button still works, and GiftFun then
    // leads to the purse.
    Price->SetLacks(!Purse::Has(cost.coins, cost.diamonds));
}

void GiftView::AddNum() {
    ++num;
    ShowNumTxt();
}
void GiftView::ReduceNum() {
    --num;
    ShowNumTxt();
}

void GiftView::CloseView() { UIGiftCtr::Instance()->CloseView(); }

void GiftView::GiftFun() {
    if (!cFG_Vantor_Gifts)
        return;
    auto cost = CostOf(*cFG_Vantor_Gifts, num);
    if (!Purse::Has(cost.coins, cost.diamonds)) {
        CloseView(); // the purse opens behind this page
        Purse::CanPay(cost.coins, cost.diamonds);
        return;
    }
    // The page may close before the answer comes, so it is tested before each use. Gift and number
    // are copied, because the user may choose something else meanwhile.
    auto page = Ref<GiftView>(this);
    auto gift = cFG_Vantor_Gifts;
    const int count = num;
    // Receiver, kind and room are kept as they were at the tap, for the same reason.
    auto given = [=, whom = otherdata, how = eSendGiftType,
                  room = RoomSync::GetInstance()->curroomid](const Json& reply) {
        auto accepter = engine::FromJson<MasterData>(reply["accepter"]);
        // In another room the effect and the banner would be out of place, so the gift is then
        // confirmed by a toast alone.
        const bool isStillThere = room == RoomSync::GetInstance()->curroomid;
        if (isStillThere)
            GiftSending::Show(gift, count, accepter ? accepter : whom, how);
        ConstantUtils::ZsPalluPlatformSDKEvent("inscene_click_givegift_succeed");
        if (auto guides = NewbieGuideController::GetInstance();
            guides && guides->NewGuideIsUse(GuideType::NewbieGuide))
            NPCGuideSendGiftTrigger::ExitAll();
        if (how == ESendGiftType::OnlyGift || !isStillThere) // otherwise the banner tells
            Toast("赠送成功", 1.5f);
        if (!page)
            return;
        // Switched off so that the gift can't be given again while the page waits to close.
        page->Give->SetInteractable(false);
        // A second tap in haste would reach what lies behind it.
        engine::CallLater(page, engine::Pointers::DoubleClickTime, {page, &GiftView::CloseView});
    };
    auto refused = [=](const Json& refusal) {
        GiftSending::SayRefused(refusal);
        // The counts or prices on the page may be out of date, so the list is fetched again.
        if (page)
            page->GetGiftList();
    };
    // These callbacks aren't bound to the page, unlike those in GetGiftList, so the gift is still
    // shown if the page has closed.
    SharedCall::Ask(
        PROTOCOLS::giftsSend,
        {{"uid", otherdata->user_id}, {"gifts_id", gift->gifts_id}, {"gifts_num", count}},
        Callback<Json>(given), Callback<Json>(refused));
}
