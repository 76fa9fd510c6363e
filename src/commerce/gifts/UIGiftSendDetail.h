// UIGiftSendDetail: how many coins or diamonds somebody gets, and a line to go with them.
#pragma once

#include "commerce/gifts/GiftSendWishData.h"
#include "server/AskedPerson.h"

namespace engine {
class Button;
class InputField;
class Label;
class Picture;
class Sprite;
class ToggleGroup;
} // namespace engine
class JsonUserInfoData;
class PriceTag;

class UIGiftSendDetail final : public Behaviour {
    DESCRIBED(UIGiftSendDetail)

    void OnOpen(const GiftSendData& data);
    void Choose(int amount); // one of those that the page offers

    void OnClickSend();
    void OnClose();

protected:
    void Created() override;

private:
    void OnTyped(const std::string& text);
    void OnEntered(const std::string& text);
    void OnUser(const Shared<JsonUserInfoData>& user);
    void OnMoney(const Any&) { Refresh(); }
    void Refresh();
    void OnAnswer(bool isSure);

    std::string sendUserId;
    AskedPerson whom_{this, {this, &UIGiftSendDetail::OnUser}};
    bool IsSendDiamond = false;
    int Price = 0; // 0: not known yet
    int Coins() const { return IsSendDiamond ? 0 : Price; }
    int Diamonds() const { return IsSendDiamond ? Price : 0; }

    Ref<engine::ToggleGroup> node_chooseItem;
    Ref<engine::Label> txt_title, txt_btnInfo, txt_name;
    Ref<Node> Kind; // a woman or a man
    Ref<engine::Picture> img_head;
    Ref<engine::InputField> txt_inputNum, txt_sendMsg;
    Ref<engine::Button> btn_send;
    Ref<PriceTag> Sum;
};

class GiftAmount final : public Behaviour {
    DESCRIBED(GiftAmount)

    void Show(bool isDiamonds);
    void Pick(bool isOn);

private:
    int amount = 0;
    std::vector<Ref<engine::Sprite>> things; // so many coins, and diamonds
    Ref<PriceTag> Price;
    Ref<engine::Picture> Thing;
};
