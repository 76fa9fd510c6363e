/*
 * Shows the balance, lets it count up or down when CalculateMoneyEvent brings a new one, and makes
 * the buttons open the page to get more.
 */
#include "commerce/payment/UniversalMoneyTip.h"

#include "commerce/payment/PayMoneyController.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "ui/mvc/Emvc.h"
#include "util/ConstantUtils.h"

DESCRIBE(UniversalMoneyTip, Behaviour, FIELDS(m_zs_text, m_jb_text, m_charge_but))

using brask::uikit::Emvc;

void UniversalMoneyTip::Created() {
    for (const auto& button : m_charge_but) {
        // A button that holds the coin label leads to coins, any other to diamonds.
        const bool isOfCoins = m_jb_text && m_jb_text->ThisNode().IsUnder(button->ThisNode());
        auto page = isOfCoins ? PayMoneyController::Coins : PayMoneyController::Diamonds;
        button->clicked.Add(
            {this, [=] { SendMessage(GameCustomEvent::PayMoneyViewPage, int(page)); }});
    }
    auto account = MainAccountData::Instance();
    // A bar without both labels keeps its buttons but doesn't listen, so PayMoneyEvent can rely on
    // the labels.
    if (!m_zs_text || !m_jb_text || !account)
        return;
    curJb = account->userBase->jb;
    curZs = account->userBase->zs;
    ConstantUtils::SetMoney(m_jb_text, curJb);
    ConstantUtils::SetMoney(m_zs_text, curZs);
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CalculateMoneyEvent,
                                          {this, &UniversalMoneyTip::PayMoneyEvent});
}

void UniversalMoneyTip::PayMoneyEvent(const Any& value) {
    auto count = [](const Ref<engine::Label>& label, int& shown, int now) {
        if (now == shown)
            return;
        engine::KillTweens(label);
        // `from` is a copy, since `shown` takes the new amount right below: 100 to 300 shows 200
        // halfway. The subtraction is in double, so large amounts can't overflow an int.
        engine::StartTween(label, 0.42f, [=, from = shown](float t) {
            ConstantUtils::SetMoney(label, int(std::lround(from + (double(now) - from) * t)));
        });
        shown = now;
    };
    auto money = value.As<std::vector<int>>();
    count(m_jb_text, curJb, money.at(0));
    count(m_zs_text, curZs, money.at(1));
}
