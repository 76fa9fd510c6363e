#include "commerce/payment/UniversalMoneyTip.h"

#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/FeatureDoor.h"
#include "util/ConstantUtils.h"
#include "util/UIConstant.h"

DESCRIBE(UniversalMoneyTip, Behaviour, FIELDS(m_zs_text, m_jb_text, m_charge_but))

using brask::uikit::Emvc;

void UniversalMoneyTip::Created() {
    for (const auto& button : m_charge_but)
        button->clicked.Add({this, &UniversalMoneyTip::OpenCharge});
    auto account = MainAccountData::Instance();
    if (!m_zs_text || !m_jb_text || !account)
        return;
    PayMoneyEvent(std::vector<int>{account->userBase->jb, account->userBase->zs});
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CalculateMoneyEvent,
                                          {this, &UniversalMoneyTip::PayMoneyEvent});
}

void UniversalMoneyTip::Destroyed() {
    Emvc::RemoveListener(GameCustomEvent::CalculateMoneyEvent,
                         Callback<Any>{this, &UniversalMoneyTip::PayMoneyEvent});
}

void UniversalMoneyTip::OpenCharge() { FeatureDoor::Open(GameCustomEvent::PayMoneyView); }

void UniversalMoneyTip::PayMoneyEvent(const Any& value) {
    auto show = [](const Ref<engine::Label>& label, int& shown, int now) {
        engine::KillTweens(label);
        if (now < 1000)
            AnimatorEditor::UIConstant::TextValueScroll(label, shown, now, 1);
        else
            ConstantUtils::SetLargeNumber(label, now);
        shown = now;
    };
    auto money = value.As<std::vector<int>>();
    show(m_jb_text, curJb, money.at(0));
    show(m_zs_text, curZs, money.at(1));
}
