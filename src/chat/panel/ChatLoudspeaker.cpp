/*
 * Sends a text to the whole world at the cost of one loudspeaker, and shows how many there are
 * while the toggle is on. Say has the server use one; the answer leads either to SendWorldMsg or
 * to the VIP offer, and then OnTyphonUsed brings the count up to date and calls the listeners of
 * said. isTakingTyphon_ lets one such request run at a time.
 */
#include "chat/panel/ChatLoudspeaker.h"

#include "chat/messages/WorldText.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "inventory/BagList.h"
#include "inventory/UIBagProxy.h"
#include "proto/chat.pb.h"
#include "server/NetworkController.h"
#include "social/messages/ChatController.h"

DESCRIBE(ChatLoudspeaker, Behaviour, FIELDS(btn_Typhon, TyphonCount),
         METHODS(TyphonClickEventHandle))

using BagKind::Loudspeaker;

void ChatLoudspeaker::Created() {
    Watcher::On(ChatController::VipCharge, {this, &ChatLoudspeaker::OnVip});
}
// Runs the toggle's handler with the state it has, so the count is asked for again only while it
// is shown.
void ChatLoudspeaker::OnVip() { TyphonClickEventHandle(IsOn()); }

bool ChatLoudspeaker::IsOn() const { return btn_Typhon->IsOn(); }
void ChatLoudspeaker::TurnOn(bool on) { btn_Typhon->SetOn(on); }

void ChatLoudspeaker::TyphonClickEventHandle(bool isstate) {
    TyphonCount->ThisNode().SetActive(isstate);
    if (isstate)
        UIBagProxy::BagInfo(Loudspeaker, "", {this, &ChatLoudspeaker::ShowTyphonCount});
}
void ChatLoudspeaker::ShowTyphonCount(const Shared<BagList>& loudspeakers) {
    TyphonCount->SetText(ToText(loudspeakers->item_count));
}

void ChatLoudspeaker::SendWorldMsg(const std::string& text, int kind) {
    const auto& user = *MainAccountData::Instance()->userBase;
    int level = VipFuntion::LevelNow(user.vip_level, user.vip_etime);
    WorldText line{WorldText::Kind(kind), user.user_id, user.nickname,
                   user.avatar,           text,         ToText(level)};
    Protos::ChatRequest request;
    request.Target = "0";
    request.Content = line.Write();
    NetworkController::GetInstance()->SyncPushWorldChatContent(request);
}

void ChatLoudspeaker::Say(const std::string& text) {
    // A second text is dropped, not queued, while the first still waits for its answer. Both
    // callbacks below have to clear the flag, or nothing could be said any more.
    if (std::exchange(isTakingTyphon_, true))
        return;
    const int before = UIBagProxy::GetBagTypeCount(Loudspeaker);
    // Holds the panel by a Ref and the text by value, as the panel may be gone when the answer
    // comes. What runs before the test of panel is static and needs no panel.
    auto used = [panel = Ref<ChatLoudspeaker>(this), text, before](bool hadOne) {
        if (hadOne)
            SendWorldMsg(text, WorldText::Loudspeaker);
        else
            GetTyponFun();
        if (panel)
            panel->OnTyphonUsed(hadOne ? text : "", before);
    };
    CommonChatSystemProxy::UseBigTrumpet(used, {this, [this] { isTakingTyphon_ = false; }});
}
void ChatLoudspeaker::OnTyphonUsed(const std::string& text, int before) {
    isTakingTyphon_ = false;
    Callback<Shared<BagList>> show{this, &ChatLoudspeaker::ShowTyphonCount};
    // An empty text is how Say reports that there was no loudspeaker to use.
    if (text.empty())
        return UIBagProxy::NoneLeft(Loudspeaker, show);
    // If 3 were known before and 3 still are, the used one hasn't been taken off yet, which is
    // done here. With 2 or 5 now the count has moved meanwhile, and with 0 before it was wrong, so
    // taking one off could miscount.
    if (before > 0 && UIBagProxy::GetBagTypeCount(Loudspeaker) == before)
        UIBagProxy::ConsumeBagObject(Loudspeaker, show);
    else // there are more now, or they were counted again: asks the server
        UIBagProxy::BagInfo(Loudspeaker, "", show);
    said(text);
}

void ChatLoudspeaker::GetTyponFun() {
    PayMoneyController::OfferVip("大喇叭数量不足,是否充值VIP获得");
}
