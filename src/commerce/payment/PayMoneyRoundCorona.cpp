#include "commerce/payment/PayMoneyRoundCorona.h"

#include "avatar/stage/AvatarStage.h"
#include "commerce/offers/OwnFigure.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/RoundCorona.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/base/Ending.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(PayMoneyRoundCorona, PaymentMoneyNodeUIBase,
         FIELDS(Disc, State, Coins, More, TurnIt, Stage), METHODS(OnClickDrawFun, UpdateVip))

// -- Opening -------------------------------------------------------------------------------------------------------

void PayMoneyRoundCorona::Open(const Json& reply) {
    PaymentMoneyNodeUIBase::Open(reply);
    ShowParts(reply["list"]);
    nextOpenTime = Clock::SinceStart() + reply["ttl"].AsInt();
    if (!Stage->Avatar())
        OwnFigure::Show(Stage);
    ShowCoins();
    ShowState();
}

// Leaving while it turns: the prize is one's own all the same.
void PayMoneyRoundCorona::Close() {
    Disc->Stop();
    PaymentMoneyNodeUIBase::Close();
    GetReward();
}

// What lies on the wheel, in the order of its parts.
std::vector<Ref<Node>> PayMoneyRoundCorona::Things() const {
    std::vector<Ref<Node>> things;
    for (Node* part : Disc->ThisNode().Children())
        if (auto thing = part->Find("Thing"))
            things.push_back(thing);
    return things;
}

void PayMoneyRoundCorona::ShowParts(const Json& parts) {
    const auto things = Things();
    if (parts.Size() != things.size())
        return Log::Warning("a wheel with other parts");
    for (std::size_t i = 0; i < things.size(); ++i) {
        const int money = std::max(parts[i]["reward_jb"].AsInt(), parts[i]["reward_zs"].AsInt());
        auto many = things[i]->Parent()->Find("Many")->Get<engine::Label>();
        many->SetText(money > 0 ? MainAccountData::MoneyNumShow(money) : "");
        PictureLoader::Show(things[i]->Get<engine::Picture>(), parts[i]["icon"].AsText(),
                            DownType::Texture);
    }
}

// -- When it may be turned -------------------------------------------------------------------------------------------

void PayMoneyRoundCorona::PerFrame() {
    if (nextOpenTime > 0 && // it was opened
        shown_ != std::max(0, int(std::ceil(nextOpenTime - Clock::SinceStart()))))
        ShowState();
}

static bool IsHighestVip() {
    const auto& levels = CfgManager::Instance().dic_CFG_vantor_VIPLevel;
    const auto& user = *MainAccountData::Instance()->userBase;
    return levels.empty() ||
           user.vip_level >= engine::ToInt(std::prev(levels.end())->second->vip_level);
}

void PayMoneyRoundCorona::ShowState() {
    shown_ = std::max(0, int(std::ceil(nextOpenTime - Clock::SinceStart())));
    const bool isReady = shown_ == 0 || reward_;
    TurnIt->SetInteractable(isReady && !reward_);
    ShowTranslated(State, isReady ? "轮到你了！" : "马上回来");
    auto caption = TurnIt->ThisNode().GetBelow<engine::Label>(Inactive::Include);
    ShowTranslated(caption, isReady ? "转动转盘" : "还要{0}",
                   {ConstantUtils::ParseTimeSeconds(shown_)});
    More->ThisNode().SetActive(!isReady && !IsHighestVip());
}

// The coins change only when the wheel stands: they would tell what it brings.
void PayMoneyRoundCorona::ShowCoins() {
    ConstantUtils::SetMoney(Coins, MainAccountData::Instance()->userBase->jb);
}

void PayMoneyRoundCorona::UpdateVip() {
    SendMessage(GameCustomEvent::PayMoneyViewPage, int(PayMoneyController::Vip));
}

// -- Turning it ------------------------------------------------------------------------------------------------------

static void Show(const Shared<RewardData>& reward) {
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
}

// All pages may close while the wheel turns, such as when a friend calls the user: the prize still shows.
void PayMoneyRoundCorona::Destroyed() {
    if (reward_ && !engine::IsEverythingEnding())
        Show(reward_);
}

void PayMoneyRoundCorona::OnClickDrawFun() {
    if (reward_)
        return;
    Ref<PayMoneyRoundCorona> self = this;
    // Who has left by then reads of the prize at once.
    auto won = [self](const Json& reply) {
        if (self && self->ThisNode().IsActive())
            self->OnPrize(reply);
        else if (auto reward = engine::FromJson<RewardData>(reply["reward_detail"]))
            Show(reward);
    };
    PayMoneyProxy::TurnTableLottery(Callback<Json>(won), {this, &PayMoneyRoundCorona::OnRefused});
}

void PayMoneyRoundCorona::OnPrize(const Json& reply) {
    nextOpenTime = Clock::SinceStart() + reply["ttl"].AsInt();
    reward_ = engine::FromJson<RewardData>(reply["reward_detail"]);
    const int part = reply["reward_id"].AsInt() - 1;
    if (!reward_ || part < 0 || part >= int(Things().size()))
        return GetReward(); // the prize isn't on the wheel, so that doesn't turn
    Disc->Turn(part, {this, &PayMoneyRoundCorona::ShowPrize});
    ShowState();
}

// Asks when the wheel may be turned. When that takes a while, its button says so, and the refusal needn't.
void PayMoneyRoundCorona::OnRefused(const Json& refusal) {
    PayMoneyProxy::TurnTableList({this, [=, this](const Json& reply) {
                                      const int left = reply["ttl"].AsInt();
                                      nextOpenTime = Clock::SinceStart() + left;
                                      ShowCoins(); // a lost answer may have told of a prize
                                      if (left == 0)
                                          SharedCall::SayRefused(refusal);
                                  }});
}

void PayMoneyRoundCorona::ShowPrize() {
    const auto things = Things();
    auto prize = things[std::size_t(Disc->PartAtTop())];
    engine::ScaleTo(prize, Vector3::One * 1.4f, 0.5f, engine::Ease::OutBack)
        .OnComplete({this, [=, this] {
                         prize->SetLocalScale(Vector3::One);
                         GetReward();
                     }});
}

void PayMoneyRoundCorona::GetReward() {
    auto reward = std::exchange(reward_, nullptr);
    ShowCoins();
    ShowState();
    if (reward) // a page that closed meanwhile has shown it
        Show(reward);
}
