// PayMoneyRoundCorona: the lucky wheel. The server says what it brings and when it may be turned again.
#pragma once

#include "commerce/payment/PaymentMoneyNodeUIBase.h"

namespace engine {
class Button;
class Label;
} // namespace engine
class AvatarStage;
class RewardData;
class RoundCorona;

class PayMoneyRoundCorona final : public PaymentMoneyNodeUIBase {
    DESCRIBED(PayMoneyRoundCorona)

    void Open(const Json& reply) override; // that of game/turntableList
    void Close() override;

    void OnClickDrawFun(); // turns it
    void UpdateVip();

private:
    void PerFrame() override;
    void Destroyed() override;
    void ShowParts(const Json& parts);
    void ShowState();
    void ShowCoins();
    void OnPrize(const Json& reply);
    void OnRefused(const Json& refusal);
    void ShowPrize();
    void GetReward();
    std::vector<Ref<Node>> Things() const;

    Shared<RewardData> reward_; // while the wheel turns
    double nextOpenTime = 0; // of Clock::SinceStart()
    int shown_ = -1;         // seconds that are left

    // From the template.
    Ref<RoundCorona> Disc;
    Ref<engine::Label> State, Coins, More;
    Ref<engine::Button> TurnIt;
    Ref<AvatarStage> Stage;
};
