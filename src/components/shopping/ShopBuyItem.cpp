/*
 * Fills one row of the cart from a goods record and keeps that record, so that the cross can tell
 * the open panel what to take off. The panel removes the clothes; the row itself changes nothing.
 */
#include "components/shopping/ShopBuyItem.h"

#include "commerce/dialog/GoodsCell.h"
#include "components/shopping/GoodsList.h"
#include "components/shopping/ShopBuyUI.h"
#include "config/account/MainAccountData.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ShopBuyItem, Behaviour,
         FIELDS(Cell, iconCloth, m_name_text, m_value_text, m_zs_object, m_jb_object, m_have_object,
                m_nohave_object),
         METHODS(TakeOff))

void ShopBuyItem::SetItemData(const Shared<GoodsList>& item) {
    m_dataitem = item;
    bool isOwned = item->haved == 1;
    m_have_object->SetActive(isOwned);
    m_nohave_object->SetActive(!isOwned);
    // Diamonds go before coins: with 30 diamonds and 200 coins the row shows 30 and the diamond
    // sign. Coins are shown when there is no price in diamonds, even if they are 0 as well.
    m_zs_object->SetActive(item->Diamonds() != 0);
    m_jb_object->SetActive(item->Diamonds() == 0);
    int price = item->Diamonds() != 0 ? item->Diamonds() : item->Coins();
    m_value_text->SetText(MainAccountData::MoneyNumShow(price));
    // Hides the label's parent, and with it all that stands beside the price.
    m_value_text->ThisNode().Parent()->SetActive(!isOwned);
    m_name_text->SetText(engine::PeersText(item->goods_name));
    Cell->SetFill(GoodsCell::MoodOf(item->goods_id, item->goods_level));
    PictureLoader::Show(iconCloth, item->goods_icon, DownType::Texture);
}

void ShopBuyItem::TakeOff() {
    if (auto panel = ShopBuyUI::Instance())
        panel->RemoveItemEvent(m_dataitem);
}
