// GiftView: the page of UIGiftCtr: what one can give somebody, own gifts first, and how many of them.
#pragma once

#include "server/AskedPerson.h"
#include "util/CustomUtils.h"

namespace engine {
class Button;
class Label;
class Picture;
class Toggle;
} // namespace engine
class GiftUiItem;
class PriceTag;
struct CFG_Vantor_Gifts;

class GiftView final : public Behaviour {
    DESCRIBED(GiftView)

    void SetData(const Shared<MasterData>& whom, ESendGiftType how);
    void ChangeUIItem(const Shared<CFG_Vantor_Gifts>& gift); // that one chose

    void CloseView();
    void AddNum();
    void ReduceNum();
    void GiftFun(); // gives it

protected:
    void Created() override;

private:
    void GetGiftList();
    void OnWhom(const Shared<JsonUserInfoData>& user);
    void CreateItem(const List<Shared<CFG_Vantor_Gifts>>& gifts);
    void ShowWhom();
    void ShowNumTxt();
    void OnMoney(const Any&) { ShowNumTxt(); }

    Shared<MasterData> otherdata;
    ESendGiftType eSendGiftType = ESendGiftType::OnlyGift;
    Shared<CFG_Vantor_Gifts> cFG_Vantor_Gifts; // the chosen one
    AskedPerson whom_{this, {this, &GiftView::OnWhom}};
    int num = 1;

    std::vector<Ref<Node>> cells_;

    Ref<GiftUiItem> obj_item;
    Ref<engine::Picture> rawImage_icon;
    Ref<engine::Label> txt_name, txt_num;
    Ref<PriceTag> Price;
    Ref<Node> Kind; // a woman or a man
    Ref<Node> Free, Room, Failed;
    Ref<engine::Button> Less, More, Give;
};

class GiftUiItem final : public Behaviour {
    DESCRIBED(GiftUiItem)

    void SetData(const Shared<CFG_Vantor_Gifts>& gift);
    void PickOn(bool isOn);

private:
    Shared<CFG_Vantor_Gifts> cFG_Vantor_Gifts;
    Ref<engine::Picture> Cell, rawImage_icon;
    Ref<engine::Label> txt_name;
    Ref<PriceTag> Price;
    Ref<Node> txt_has, Free;
};
