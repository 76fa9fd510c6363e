#include "chat/panel/TextChatItem.h"

#include "chat/messages/ChatText.h"
#include "chat/panel/PersonCard.h"
#include "commerce/vip/VipFuntion.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "proto/clients.pb.h"
#include "social/homepage/VipFrame.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(TextChatItem, Behaviour, FIELDS(RolePhoto, img_kuang, nickName, ContentText, Why),
         METHODS(OpenCard))

void TextChatItem::SetItemData(const Protos::UserChat& message, int) {
    userId_ = message.Usermouldid;
    PictureLoader::ShowHead(RolePhoto, message.AvartImage, userId_);
    if (img_kuang) // teams don't tell the level
        VipFrame::Show(img_kuang, message.VipLevel, message.VipEtime);
    VipFuntion::ChangeNewName(nickName, message.UserName, message.VipLevel, message.VipEtime);
    ContentText->SetText(ChatText::Shown(message.Content));
}

void TextChatItem::SetRefused(bool isRefused) {
    if (Why) // nobody refuses what is said to a team
        Why->SetActive(isRefused);
}

void TextChatItem::OpenCard() { PersonCard::Open(userId_); }
