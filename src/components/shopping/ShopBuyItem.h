// ShopBuyItem: a row of the cart: what is tried on, its price, and a cross that takes it off again.
#pragma once

class GoodsList;
namespace engine {
class Label;
class Picture;
} // namespace engine

class ShopBuyItem final : public Behaviour {
    DESCRIBED(ShopBuyItem)

    void SetItemData(const Shared<GoodsList>& item);
    void TakeOff();

private:
    Shared<GoodsList> m_dataitem;
    Ref<engine::Picture> Cell, iconCloth;
    Ref<engine::Label> m_name_text, m_value_text;
    Ref<Node> m_zs_object, m_jb_object; // what the price is in
    Ref<Node> m_have_object, m_nohave_object;
};
