// UpgradeVIPNodeUI: the purse's page with VIP time.
#pragma once

#include "commerce/payment/PaymentMoneyNodeUIBase.h"
#include "commerce/payment/PaymentStruct.h"

class AvatarStage;
class MasterData;
class UpdataOpenVipUIPlane;
class UpdataVIPMIDUIOperation;
class UpdateVIPOperation;

// One VIP record feeds the whole page. Changes of the user's data are heard only between Enabled
// and Disabled.
class UpgradeVIPNodeUI final : public PaymentMoneyNodeUIBase {
    DESCRIBED(UpgradeVIPNodeUI)

    void Open(const Json& data) override;
    void Close() override;

    void ActiveVipEventHandle();  // buys some
    void PresentVipEventHandle(); // for a friend

protected:
    void Enabled() override;
    void Disabled() override;

private:
    // Serves only as a signal for the user's own data: what is drawn comes from the list of packs,
    // not from the second argument.
    void OnStanding(const bool& isOwn, const Shared<MasterData>&);
    void Show();

    Ref<AvatarStage> Stage;
    Ref<Node> m_sendOther_but, m_foot, m_activeVip_but;
    Ref<UpdateVIPOperation> m_top_uiOperat;
    Ref<UpdataVIPMIDUIOperation> m_mid_uiOperat;
    // Moves to this page's parent when it is first opened.
    Ref<UpdataOpenVipUIPlane> m_openVipPlane;
    Shared<PaymentStruct::PaymentVIP> m_vipData; // none before a list came
};
