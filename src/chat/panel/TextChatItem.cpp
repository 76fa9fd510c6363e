/*
 * Fills one row of a chat list from a message, and does so again whenever the row gets another
 * line. What the template looked like is noted at creation, so that a bubble and its text colour
 * can be taken back when the next line has none.
 */
#include "chat/panel/TextChatItem.h"

#include "chat/messages/ChatText.h"
#include "chat/panel/PersonCard.h"
#include "commerce/vip/VipFuntion.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "proto/clients.pb.h"
#include "social/homepage/VipFrame.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(TextChatItem, Behaviour, FIELDS(RolePhoto, img_kuang, nickName, ContentText, Bubble, Why),
         METHODS(OpenCard))

void TextChatItem::Created() {
    // Taken before a line has dressed the row; Dress goes back to these values.
    ink_ = ContentText->Colour();
    if (Bubble)
        room_ = Bubble->Get<engine::LayoutGroup>()->Padding();
}

void TextChatItem::SetItemData(const Protos::UserChat& message, int) {
    userId_ = message.Usermouldid;
    PictureLoader::ShowHead(RolePhoto, message.AvartImage, userId_);
    if (img_kuang) // teams don't tell the level
        VipFrame::Show(img_kuang, message.VipLevel, message.VipEtime);
    VipFuntion::ChangeNewName(nickName, message.UserName, message.VipLevel, message.VipEtime);
    ContentText->SetText(ChatText::Shown(message.Content));
    if (Bubble) // cards have none
        Dress(message);
}

// Undoes what an earlier line did to this row.
void TextChatItem::Dress(const Protos::UserChat& message) {
    // The fill is emptied first, so that a fill found after ChangeChat can only come from this
    // message. Without one the padding goes to zero, and the text stands where no bubble surrounds
    // it.
    Bubble->SetFill(engine::Fill());
    ContentText->SetColour(ink_);
    VipFuntion::ChangeChat(message.VipEtime, message.VipLevel, ContentText, Bubble);
    const bool isSeen = Bubble->Fill() != engine::Fill();
    Bubble->Get<engine::LayoutGroup>()->SetPadding(isSeen ? room_ : Vector4());
}

void TextChatItem::SetRefused(bool isRefused) {
    if (Why) // null for teams, where nothing is refused
        Why->SetActive(isRefused);
}

void TextChatItem::OpenCard() { PersonCard::Open(userId_); }
