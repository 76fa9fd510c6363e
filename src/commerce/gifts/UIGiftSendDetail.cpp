/*
 * Lets the user pick or type an amount of coins or diamonds and sends it to somebody. Both ways
 * end in the field Price, from which Refresh derives the price tag, the button and the warning.
 * Sending goes from OnClickSend through a question to OnAnswer, which asks the server; what
 * follows from a gift happens only when the server has accepted it.
 */
#include "commerce/gifts/UIGiftSendDetail.h"

#include "chat/messages/JsonChatDataList.h"
#include "commerce/dialog/GoodsCell.h"
#include "commerce/gifts/GiftSending.h"
#include "commerce/gifts/UIGiftSend.h"
#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/base/Numbers.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "tasks/Deeds.h"
#include "tasks/NewbieGuideController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/widgets/Draft.h"
#include "ui/widgets/GenderSign.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIGiftSendDetail, Behaviour,
         FIELDS(node_chooseItem, txt_title, txt_btnInfo, txt_name, Kind, img_head, txt_inputNum,
                txt_sendMsg, btn_send, Sum),
         METHODS(OnClickSend, OnClose))
DESCRIBE(GiftAmount, Behaviour, FIELDS(amount, things, Price, Thing), METHODS(Pick))

using brask::uikit::Emvc;

static PriceTag::Money MoneyOf(bool isDiamonds) {
    return isDiamonds ? PriceTag::Diamonds : PriceTag::Coins;
}

// -- An amount that the page offers ------------------------------------------------------------------------------

void GiftAmount::Show(bool isDiamonds) {
    // The flag serves as the index: false takes sprite 0, the coins, and true takes sprite 1, the
    // diamonds. The list needs both, as at() throws beyond its end.
    Thing->SetSprite(things.at(isDiamonds));
    Price->Show(amount, MoneyOf(isDiamonds));
}
void GiftAmount::Pick(bool isOn) {
    // A toggle that goes off is passed over. SetAllOff turns them off while the user types, and
    // the typed amount has to stand.
    if (isOn)
        ThisNode().GetAbove<UIGiftSendDetail>()->Choose(amount);
}

// -- The page ----------------------------------------------------------------------------------------------------

void UIGiftSendDetail::Created() {
    txt_inputNum->changed.Add({this, &UIGiftSendDetail::OnTyped});
    txt_inputNum->ended.Add({this, &UIGiftSendDetail::OnEntered});
    // The purse can change while the page is open, and then the same amount has to be judged
    // again.
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CalculateMoneyEvent,
                                          {this, &UIGiftSendDetail::OnMoney});
}

void UIGiftSendDetail::OnOpen(const GiftSendData& data) {
    sendUserId = data.userId;
    IsSendDiamond = data.IsSendDiamond;
    ShowTranslated(txt_title, IsSendDiamond ? "赠送钻石" : "赠送金币");
    ShowTranslated(txt_btnInfo, IsSendDiamond ? "最低礼品金额为20钻石" : "最低礼品金额为20金币");
    for (const auto& cell : node_chooseItem->ThisNode().GetAllBelow<GiftAmount>())
        cell->Show(IsSendDiamond);
    txt_inputNum->SetTextSilently("");
    Draft::Show(txt_sendMsg, "gift " + sendUserId);
    // The field was emptied silently, so the rest is reset by this call: no toggle is on, Price is
    // 0 and the button is off.
    OnTyped("");
    txt_name->SetText(""); // of whom it was opened for before
    Kind->SetActive(false);
    PictureLoader::ShowHead(img_head, "");
    // Comes last: OnUser fills in the name, the sign and the head, which the lines above would
    // wipe again if the answer came at once.
    whom_.Ask(sendUserId);
}

void UIGiftSendDetail::OnUser(const Shared<JsonUserInfoData>& user) {
    txt_name->SetText(engine::PeersText(user->nickname));
    GenderSign::Show(Kind, user->gender);
    PictureLoader::ShowHead(img_head, user->avatar, sendUserId);
}

void UIGiftSendDetail::Choose(int amount) {
    Price = amount;
    // Silently, because OnTyped would turn off all toggles, with them the one that was just
    // picked.
    txt_inputNum->SetTextSilently(ToText(amount));
    Refresh();
}

void UIGiftSendDetail::OnTyped(const std::string& text) {
    node_chooseItem->SetAllOff();
    // A negative number counts as nothing: "-5" gives 0, and the button stays off.
    Price = std::max(engine::ToInt(text), 0);
    Refresh();
}
// Relies on OnTyped having set Price from the same text. An entered "0" or "-5" brings the hint
// and an empty field, while a field left empty passes without a word.
void UIGiftSendDetail::OnEntered(const std::string& text) {
    if (Price > 0)
        return txt_inputNum->SetTextSilently(ToText(Price)); // shows what counts: 35 for "35.7"
    if (text.empty())
        return;
    Toast("请输入正数");
    txt_inputNum->SetTextSilently("");
}

void UIGiftSendDetail::Refresh() {
    // One of the two is always 0, as IsSendDiamond decides where Price goes: 300 in diamonds asks
    // for 0 coins and 300 diamonds. With Price 0 both are 0, and the button is held back by the
    // amount alone.
    const bool canPay = Purse::Has(Coins(), Diamonds());
    Sum->Show(Price, MoneyOf(IsSendDiamond));
    Sum->ThisNode().SetActive(Price > 0);
    Sum->SetLacks(!canPay);
    btn_send->SetInteractable(Price > 0 && canPay);
    txt_inputNum->SetWrong(canPay ? "" : Translated("您的货币不足"));
}

void UIGiftSendDetail::OnClose() { SendMessage(GameCustomEvent::ON_GIFTSEND_CLOSE); }

// -- Sending it --------------------------------------------------------------------------------------------------

// In the chat with them, if that is open.
static void ChatMessageShow(const std::string& userId, int amount, bool isDiamonds) {
    auto chat = ChatController::GetInstance();
    if (!chat || chat->mDataModel->GetOriginUserId(ChatDataModel::Private) != userId)
        return;
    const auto& own = *MainAccountData::Instance()->userBase;
    // The line in the chat is put together here from the user's own account, and takes the
    // server's time instead of the phone's.
    auto message = Create<JsonChatDataList>();
    message->sub_type = int(isDiamonds ? ChatType::zengSong_zs : ChatType::zengSong_jb);
    message->master = Create<JsonChat_Master>();
    message->master->user_id = own.user_id;
    message->master->nickname = own.nickname;
    message->master->avatar = own.avatar;
    message->content_format = isDiamonds ? "你赠送了{0}钻石" : "你赠送了{0}金币";
    message->content_params = {""};
    message->extend = Json::Object({{"count", amount}}).Write();
    message->create_time = MainAccountData::Instance()->ServerTime();
    Watcher::Dispatch(MessageTypes::ChatMessageShow, message);
}

// The newbie guide goes on in the room.
static void LeaveWhenGuided() {
    auto guides = NewbieGuideController::GetInstance();
    if (!guides || !guides->NewGuideIsUse(GuideType::NewbieGuide))
        return;
    // This page goes first, then the one that asked what to give, whose OnClose may also turn the
    // screen back.
    SendMessage(GameCustomEvent::ON_GIFTSEND_CLOSE);
    if (auto before = Node::FindBehaviour<UIGiftSend>())
        before->OnClose();
}

void UIGiftSendDetail::OnClickSend() {
    HintBillboard::Show("提示", "是否进行赠送", {this, &UIGiftSendDetail::OnAnswer});
}

void UIGiftSendDetail::OnAnswer(bool isSure) {
    // Refresh has checked the purse before, but it may have changed while the question was up.
    if (!isSure || !Purse::CanPay(Coins(), Diamonds()))
        return;
    const std::string words = txt_sendMsg->Text();
    // Works on copies and touches no member: when the server answers, the page may be closed, or
    // open for another person with another amount.
    auto given = [=, whom = sendUserId, amount = Price, isDiamonds = IsSendDiamond](const Json&) {
        // The key has to be the one under which OnOpen shows the draft.
        Draft::Forget("gift " + whom, words);
        ChatMessageShow(whom, amount, isDiamonds);
        Deeds::Tell(TaskFunID::SendCoinTimes);
        Toast("赠送成功");
        LeaveWhenGuided();
    };
    SharedCall::Ask(PROTOCOLS::sendGiftsWishMoney,
                    {{"uid", sendUserId},
                     {"type", IsSendDiamond ? "2" : "1"},
                     {"count", Price},
                     {"message", words}},
                    Callback<Json>(given), Callback<Json>(&GiftSending::SayRefused));
}
