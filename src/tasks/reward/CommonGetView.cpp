/*
 * Fills one page with either goods or a reward and closes it on a tap. Both ways in start with
 * Begin, which resets the button and the clock, and then add cells copied from a template. Goods
 * need a question to the server before their cells can be made, while a reward already holds what
 * is shown. A tap ends in Answer, which closes the page through the controller and then runs the
 * action of the tapped button. Coins and diamonds in a reward also bring up the purse and fly to
 * it.
 */
#include "tasks/reward/CommonGetView.h"

#include "assets/cache/ResourceUtility.h"
#include "commerce/dialog/GoodsCell.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/shop/GoodBase.h"
#include "commerce/shop/GoodsSaveData.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Pointers.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/reward/RewardUse.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/Attach.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(CommonGetView, brask::uikit::BaseView)

using VantaClient::ResourceUtility;

void CommonGetView::OnCreate() {
    BaseView::OnCreate();
    elementListContent =
        Frame()->Find("Background/Center/ElementList/Scroll View/Viewport/Content");
    elementItemPrefab = Frame()->Find("Prefab/ElementItem");
    cancelBtn = Frame()->Find("Background/Bottom/Cancel");
    confirmText = Frame()->Find("Background/Bottom/Confirm/Text")->Get<engine::Label>();
    currency = Frame()->Find("Currency");
    attach = Frame()->Get<Attach>();
    // Takes a pointer to the field, not the callback in it: the buttons are wired once, but
    // confirmAction changes with each reward and must be read at the tap.
    auto onTap = [this](const char* button, Callback<> CommonGetView::* action) {
        Frame()->Find(button)->Get<engine::Button>()->clicked.Add(
            {this, [=, this] {
                 // Checked at each tap, so an early tap is dropped and a later one on the same
                 // button still works.
                 if (HasShownFor(engine::Pointers::DoubleClickTime))
                     Answer(action);
             }});
    };
    Frame()->Find("Motal")->Get<engine::Button>()->clicked.Add({this, &CommonGetView::OnBeside});
    // No action: this button closes the page without running confirmAction.
    onTap("Background/Close", nullptr);
    onTap("Background/Bottom/Confirm", &CommonGetView::confirmAction);
    onTap("Background/Bottom/Cancel", &CommonGetView::cancelAction);
    BindMsg(GameCustomEvent::CalculateMoneyEvent, {this, [this](const Any&) { ShowMoney(); }});
}

// This page comes up by itself, so taps of the first moment may be for what was there before.
bool CommonGetView::HasShownFor(double seconds) const {
    return Clock::SinceStart() > begunAt_ + seconds;
}
void CommonGetView::OnBeside() {
    constexpr double untilSeen = 1;
    if (HasShownFor(untilSeen))
        Answer(nullptr);
}

// Closes the page first: the action may open the next one.
void CommonGetView::Answer(Callback<> CommonGetView::* action) {
    // The action is copied before the message goes out. Closing may end this page, and whatever
    // opens next may put its own callback into the same field. A null pointer stands for no action
    // and gives an empty callback.
    Callback<> answer = action ? this->*action : Callback<>();
    Watcher::Dispatch(MessageTypes::Close_CommonGet);
    answer();
}

// Sets everything back, since the page may have shown another reward.
void CommonGetView::Begin(const Callback<>& confirm) {
    // Comes before Open wraps its callback with shown_, so that the callback belongs to this
    // showing and not to the one before.
    shown_.Next();
    // Starts the waiting time anew even if the page was already open, because the new content has
    // not been seen yet either.
    begunAt_ = Clock::SinceStart();
    Show();
    SetConfirmText("太好了");
    cancelBtn->SetActive(false); // there is only one answer
    confirmAction = confirm;
}

// Users may have named it.
static std::string Shown(const std::string& name, int count) {
    // The count is put on after PeersText has dealt with the name. A count of 3 adds " ×3"; 1 or
    // less adds nothing.
    return engine::PeersText(Translated(name)) + (count > 1 ? " ×" + ToText(count) : "");
}

// -- Goods ---------------------------------------------------------------------------------------------------------

void CommonGetView::Open(const Any& goods, const Callback<>& confirm, bool isShop,
                         const Callback<>& close) {
    Begin(confirm);
    closeAction = close;
    // Cleared before the question is sent, so the cells of the last showing do not stand there
    // while the answer is on its way.
    ResourceUtility::ClearChildren(elementListContent);
    Json cart = Json::Array();
    // Keeps the numbers by id, since ShowGoods looks them up for the goods in the answer.
    Map<std::string, int> numbers;
    for (const auto& line : GoodsSaveData::LinesOf(goods)) {
        cart.Append(engine::ToJson(line));
        numbers[line->goods_id] = line->goods_num;
    }
    // With no goods there is nothing to ask for: the page stays open with an empty list and its
    // plain button.
    if (cart.Size() == 0)
        return;
    const Callback<List<Shared<GoodBase>>> show =
        shown_.IfWanted([=, this](const auto& bought) { ShowGoods(bought, numbers, isShop); });
    SharedCall::Ask(PROTOCOLS::shopGoodsCart, {{"goods_list", cart.Write()}},
                    SharedCall::Read("goods_list", show), &SharedCall::Ignore,
                    Asking::Quiet); // the goods are theirs without their pictures
}

static void Wear(const List<Shared<GoodBase>>& goods) {
    GoodsLook::Wear(goods, [] { SendMessage(GameCustomEvent::FREESH_MYCENTER_ROLL); });
}

void CommonGetView::ShowGoods(const List<Shared<GoodBase>>& goods,
                              const Map<std::string, int>& numbers, bool isShop) {
    for (const auto& one : goods) {
        // Goods without a number of their own count as one, and so show the bare name.
        const int* number = numbers.Get(one->goods_id);
        auto icon = AddCell(Shown(one->goods_name, number ? *number : 1), one->goods_id);
        // AddCell returns the icon, so the background picture is reached through their common
        // parent.
        GoodsCell::ShowPicture(
            *one, icon->ThisNode().Parent()->Find("Mood")->Get<engine::Picture>(), icon);
    }
    ShowFromStart();
    constexpr const char* Garment = "1";
    // Holds for exactly one garment from the shop. The caller's confirm is then replaced by
    // putting it on, and Cancel appears as the way to decline. Two garments, or one from outside
    // the shop, keep the button that Begin has set.
    if (goods.size() == 1 && isShop && goods[0]->goods_type_id == Garment) {
        confirmAction = [goods] { Wear(goods); };
        SetConfirmText("立即穿戴");
        cancelBtn->SetActive(true);
    }
}

// -- Rewards -------------------------------------------------------------------------------------------------------

void CommonGetView::Open_Reward(const Shared<RewardData>& reward, const Callback<>& confirm) {
    auto guide = NewbieGuideController::GetInstance();
    bool isBagStep = guide && guide->NewGuideJumpScene("UIBagOpenShow");
    if (isBagStep) {
        InitUserGuideConfig();
        SendMessage(GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    }
    // Must come before the changes below, since it sets the text, the action and the Cancel button
    // back.
    Begin(confirm);
    if (reward) {
        // If the single thing can be used at once, its action takes the place of the caller's
        // confirm.
        if (auto use = RewardUse::Of(*reward)) {
            SetConfirmText(use->text);
            confirmAction = use->action;
            cancelBtn->SetActive(true);
        }
        ShowRewards(*reward);
    }
    // Comes last because it overrules both the caller's confirm and the use offered above: in this
    // step of the guide the button does nothing but close the page.
    if (isBagStep) {
        confirmAction = {};
        SetConfirmText("确定");
        cancelBtn->SetActive(false);
    }
}

void CommonGetView::ShowRewards(const RewardData& reward) {
    ResourceUtility::ClearChildren(elementListContent);
    constexpr const char *Lemon = "3", *Sky = "1";
    // These ids only choose the cell's background through MoodOf in AddCell; the pictures come
    // from the sprites attached to the page, coins at 0 and diamonds at 1.
    if (reward.reward_jb > 0)
        AddCell(MainAccountData::MoneyNumShow(reward.reward_jb), Lemon)
            ->SetSprite(attach->sprites.at(0));
    if (reward.reward_zs > 0)
        AddCell(MainAccountData::MoneyNumShow(reward.reward_zs), Sky)
            ->SetSprite(attach->sprites.at(1));
    for (const auto& thing : reward.GetRewardThingDatas())
        ResourceUtility::SetWebIcon(
            AddCell(Shown(thing->name, engine::ToInt(thing->count)), thing->id), thing->icon);
    ShowFromStart();
    ShowPurse(reward.reward_jb, reward.reward_zs);
}

// Makes one cell at the end of the list and returns its icon for the caller to fill. The copy must
// be switched on, and its background follows from the id read as a number.
Ref<engine::Picture> CommonGetView::AddCell(const std::string& name, const Text& id) {
    auto cell = elementItemPrefab->Copy(elementListContent);
    cell->SetActive(true);
    cell->Find("Price")->SetActive(false);
    cell->Find("Mood")->Get<engine::Picture>()->SetFill(
        engine::Theme::Current().MoodOf(engine::ToLong(id)));
    cell->Find("Name")->Get<engine::Label>()->SetText(name);
    return cell->Find("Icon")->Get<engine::Picture>();
}

// A few things stand in the middle, many begin at the edge.
void CommonGetView::ShowFromStart() {
    // The cells have just been added, so the layout is worked out first; otherwise the scroll
    // position would be set against the old width of the content.
    engine::RebuildLayout(*Frame());
    Frame()
        ->Find("Background/Center/ElementList/Scroll View")
        ->Get<engine::ScrollView>()
        ->SetHorizontalPosition(0);
}

void CommonGetView::SetConfirmText(const std::string& text) {
    ConstantUtils::SetMultipleLanguageText(confirmText, text);
}

// -- The purse -----------------------------------------------------------------------------------------------------

// When an answer was lost, the money is counted while this page is open.
void CommonGetView::ShowMoney() {
    const auto& user = *MainAccountData::Instance()->userBase;
    ConstantUtils::SetMoney(currency->FindDeep("jinbiText")->Get<engine::Label>(), user.jb);
    ConstantUtils::SetMoney(currency->FindDeep("zuanshiText")->Get<engine::Label>(), user.zs);
}

// Shows the purse only if there is money to fly. The numbers are those of the user's account as it
// stands; the amounts given here only decide which icons fly.
void CommonGetView::ShowPurse(int coins, int diamonds) {
    if (coins < 1 && diamonds < 1)
        return;
    currency->SetActive(true);
    ShowMoney();
    engine::CallLater(Frame(), 0.1f, {this, [=, this] { // when all is in its place
                                          if (coins > 0)
                                              Fly("ojinbi", "jinbi");
                                          if (diamonds > 0)
                                              Fly("ozuanshi", "zuanshi");
                                      }});
}

// Sends fifteen copies of an icon from near the middle of the background to the purse. Places are
// measured in the frame's own space, because the copies are its children.
void CommonGetView::Fly(const char* icon, const char* purse) {
    auto placeOf = [this](const Ref<Node>& node) {
        return node->Rectangle().AreaIn(*Frame()).Centre();
    };
    // Chosen once for each call, so all copies start from the same spot and only their swing and
    // speed spread them out.
    Vector2 scatter{GameTool::Random(-200.f, 200.f), GameTool::Random(-200.f, 200.f)};
    Vector2 from = placeOf(Frame()->Find("Background")) + scatter;
    Vector2 to = placeOf(currency->FindDeep(purse));
    for (int i = 0; i < 15; ++i) {
        auto flying = Frame()->Find(icon)->Copy(Frame());
        flying->SetActive(true);
        float swing = GameTool::Random(-700.f, 700.f);
        auto move = [=](float t) {
            Vector2 place = engine::Mix(from, to, t);
            // The sideways part is zero at t = 0 and t = 1, so each copy leaves from the start and
            // ends exactly at the purse. With a swing of 700 it is 350 off the straight line at t
            // = 0.5.
            place.x += (1 - t) * swing * std::sin(t * engine::Pi);
            flying->Rectangle().SetAnchoredPosition(place);
        };
        // Puts the copy at the start at once, so it is not seen at the template's place before the
        // tween's first step.
        move(0);
        // The divisor from 3 to 7 gives times between about 0.71 and 1.67, so the copies arrive
        // one by one. Each is destroyed on arrival, or they would pile up in the frame.
        engine::StartTween(flying, 5 / GameTool::Random(3.f, 7.f), move)
            .SetEase(engine::Ease::Linear)
            .OnComplete({flying, [flying] { Destroy(flying); }});
    }
}
