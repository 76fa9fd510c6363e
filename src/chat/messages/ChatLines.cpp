/*
 * Fills two kinds of chat row with rich text. The first joins a name and what was said into one
 * label and makes its own node as high as that label wants to be. The second cuts a line at its
 * "|" signs and spreads the fields over three texts that fit their own width, a head, and a gift's
 * picture, which it finds in the config table by the last field.
 */
#include "chat/messages/ChatLines.h"

#include "chat/messages/ChatText.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/base/Text.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "proto/clients.pb.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(TextChatItem2, Behaviour, FIELDS(ContentText))
DESCRIBE(TextChatItem3, Behaviour,
         FIELDS(txt_sendName, txt_otherText, txt_getName, rawImage_icon, rawImage_thing))

using engine::PeersText;

void TextChatItem2::SetItemData(const Protos::UserChat& message, int) {
    bool isMine = message.Usermouldid == OwnId();
    std::string name = PeersText(message.UserName) + ":";
    SetItemData((isMine ? "<color=#208383>" + name + "</color>" : name) +
                ChatText::Shown(message.Content));
}
void TextChatItem2::SetItemData(const std::string& line) {
    ContentText->SetText(line);
    ThisNode().Rectangle().SetHeight(ContentText->PreferredHeight());
}

void TextChatItem3::SetData(const std::string& line) {
    auto fields = engine::Split(line, "|");
    // Index 6 is the highest one read by number, so a shorter line is turned away before anything
    // in the row has changed.
    if (fields.size() < 7)
        return Log::Warning("a gift's line is too short");
    std::string to = Translated("送给");
    txt_sendName->SetData_Width("<color=#208383>" + PeersText(fields[1]) + ":</color>");
    txt_getName->SetData_Width("<color=#FFA200>" + PeersText(fields[4]) + ":</color>");
    txt_otherText->SetData_Width("x" + PeersText(fields[6]) + "  " + to + "  ");
    PictureLoader::ShowHead(rawImage_icon, fields[5]);
    const auto* gift = CfgManager::Instance().dic_vantor_gifts.Get(fields.back());
    // The names and the head are set by now, so an id that the table lacks leaves just the gift's
    // picture as it was.
    if (!gift)
        return Log::Error("发送的礼物数据为空");
    PictureLoader::Show(rawImage_thing, (*gift)->gifts_icon, DownType::Texture);
}
