// UpdataVIPMIDUIOperation: what VIP time gives, on the VIP page: what the user has, and what the next level adds.
#pragma once

#include "commerce/payment/PaymentStruct.h"
#include "commerce/vip/VipUnitConstant.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class UpdataVIPMIDUIOperation final : public Behaviour {
    DESCRIBED(UpdataVIPMIDUIOperation)

    void SetData(const PaymentStruct::PaymentVIP& vip);

private:
    void ShowBlock(const Ref<Node>& block, const std::string& title, const std::string& powers,
                   bool isvip);

    Ref<Node> m_myPrerogative_Parent, m_updataPrerogative_Parent;
    Ref<Node> itemPrefab;
};

// One of them. It shows the thing itself: the user's name, a bubble, their head in its frame.
class UpdateVIPItem final : public Behaviour {
    DESCRIBED(UpdateVIPItem)

    void SetData(const VipUnitConstant::Power& power, bool isvip);
    void ClickEvent(); // explains it

private:
    void ShowThing();

    Ref<engine::Picture> Cell, m_icon_raw, Bubble, Face;
    Ref<Node> Own;
    Ref<engine::Label> m_descript_text, m_vipGetText_text;
    VipUnitConstant::Power itemData;
};
