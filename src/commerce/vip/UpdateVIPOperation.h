// UpdateVIPOperation: the head of the VIP page: the level, its end, and the way to the next one.
#pragma once

#include "commerce/payment/PaymentStruct.h"

struct CFG_vantor_VIPLevel;
namespace engine {
class Label;
class Picture;
class Progress;
} // namespace engine

class UpdateVIPOperation final : public Behaviour {
    DESCRIBED(UpdateVIPOperation)

    void SetData(const PaymentStruct::PaymentVIP& vip);

private:
    void ShowWay(int level, int growth);

    Ref<engine::Picture> m_vipIcon_raw;
    Ref<engine::Label> m_level_text, m_ExpirationTime_text, m_nextGradePt_text;
    Ref<Node> m_currentExp_text, m_way;
    Ref<engine::Progress> m_prograss_image;
};
