/*
 * Fills a row of a private chat, which may have shown another line before. UIChatShow first asks
 * RowOf which kind of row a message needs, then calls InitItem on that row. The kinds have
 * different parts, so InitItem checks for Head, Text, Play and Failed before it uses them. It
 * keeps the line and its photo for the taps that come later, which go up to the chat view, the
 * page or the photo viewer.
 */
#include "social/messages/UIChatItem.h"

#include "chat/messages/ChatText.h"
#include "chat/panel/ChatCardItems.h"
#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/gfx/Texture.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "media/album/PhotoVideoController.h"
#include "social/homepage/VipFrame.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/UIChatShow.h"
#include "social/messages/UIMyMessHaoYou.h"
#include "ui/emoji/EmojiField.h"
#include "ui/widgets/AgeText.h"
#include "ui/widgets/PictureLoader.h"
#include "util/MyMessageTool.h"
#include "util/ShownDate.h"

DESCRIBE(UIChatItem, Behaviour,
         FIELDS(Time, Text, Head, img_kuang, Box, Play, Loading, Failed, Why),
         METHODS(SendAgain, OpenPhoto, OpenPage))

void UIChatItem::Created() {
    // The row's own look, taken before a line can change it; Dress goes back to it.
    plain_ = Box->Fill();
    if (Text)
        ink_ = Text->Colour();
}

void UIChatItem::InitItem(const Shared<ChatLine>& line, const Shared<JsonChat_User>& user) {
    line_ = line;
    SetTime();
    if (Head) {
        // Until the first page has told who the other one is, id 0, an empty picture name and no
        // VIP level take their place.
        Head->SetFill(engine::Theme::Current().MoodOf(user ? engine::ToLong(user->user_id) : 0));
        PictureLoader::ShowHead(Head, user ? std::string(user->avatar) : "");
        VipFrame::Show(img_kuang, user ? user->vip_level : 0, user ? user->vip_etime : 0);
    }
    if (Text) {
        Text->SetText(ChatText::Shown(TextOf(*line->message)));
        Dress(user);
    }
    if (Play)
        SetPhoto();
    if (!Failed)
        return;
    constexpr float OnItsWay = 0.6f;
    // Set for the other states too, or a reused row would stay faint after a line that was on its
    // way.
    Box->Get<engine::CanvasGroup>()->SetAlpha(line->state == ChatLine::Sending ? OnItsWay : 1);
    Failed->SetActive(line->state == ChatLine::Failed);
    Why->SetActive(line->state == ChatLine::Failed);
}

// Undoes what an earlier line did to this row. Large emoji have no bubble.
void UIChatItem::Dress(const Shared<JsonChat_User>& user) {
    Box->SetFill(plain_);
    Text->SetColour(ink_);
    // An empty fill tells that the row has no bubble, so it leaves before ChangeChat gets the Box.
    if (plain_ == engine::Fill())
        return;
    // `isfrom` marks the other one's lines. The user's own follow the account as it is now, not as
    // it was when they were written.
    if (const auto& own = MainAccountData::Instance()->userBase; !line_->message->isfrom)
        VipFuntion::ChangeChat(own->vip_etime, own->vip_level, Text, Box);
    else if (user)
        VipFuntion::ChangeChat(user->vip_etime, user->vip_level, Text, Box);
}

// A line of 09:05 shows that clock after the word for today, or after its date if it is from
// another day.
static std::string TimeOf(long long when) {
    std::string clock = MyMessageTool::TimeChange(when, "HH:mm");
    return IsToday(when) ? Translated("今天 {0}", {clock}) : ShownDate(when) + " " + clock;
}

void UIChatItem::SetTime() {
    Time->ThisNode().SetActive(line_->hasTime);
    if (line_->hasTime)
        AgeText::Show(Time, line_->message->create_time, &TimeOf);
}

// -- What was said ----------------------------------------------------------------------------------------

// The server's own lines come as a text to translate.
std::string UIChatItem::TextOf(const JsonChatDataList& message) {
    // A format wins over `content`; its parameters fill the places such as {0} in their order.
    if (!message.content_format.empty())
        return Translated(message.content_format,
                          {message.content_params.begin(), message.content_params.end()});
    // Here `content` itself is what gets translated. What people write is passed on untouched,
    // even if it happens to equal a text that has a translation.
    return message.sub_type == int(ChatType::gongJian) ? Translated(message.content)
                                                       : std::string(message.content);
}

// Drops the size marks, zero-width spaces and blanks, then takes emoji off the front until
// EmojiLength finds none. Two emoji with a blank between them pass; four don't, nor does one
// followed by a word, as something is left over. The lower bound keeps out a text of blanks alone.
bool UIChatItem::IsEmojiOnly(const std::string& text) {
    std::string rest = text;
    for (const char* around : {"<size=2.4em>", "</size>", "\u200B", " "})
        rest = engine::Replace(rest, around, "");
    int count = 0;
    for (; std::size_t emoji = EmojiField::EmojiLength(rest); ++count)
        rest.erase(0, emoji);
    return rest.empty() && count >= 1 && count <= 3;
}

// UIChatShow puts "mine" or "theirs" before the result, as in "theirs-photo". An empty string is a
// valid answer, the plain text row, so callers must test the optional and not the string.
std::optional<std::string> UIChatItem::RowOf(const Shared<JsonChatDataList>& message) {
    const int kind = message->sub_type;
    // A message without a kind, 0, counts as plain text.
    switch (kind == 0 ? ChatType::normal : ChatType(kind)) {
    case ChatType::photo:
    case ChatType::video: return "-photo";
    case ChatType::zengSongShangPing:
    case ChatType::zengSong_jb:
    case ChatType::zengSong_zs: return "-gift";
    case ChatType::playmate:
    case ChatType::yaoQing_Scene:
        // An invitation that can't be read gets no row, rather than an empty card.
        if (ChatInviteItem::Read(message))
            return "-invitation";
        return {};
    case ChatType::normal:
    case ChatType::gongJian:
    case ChatType::kanYiDao:
    case ChatType::zhongZhiJiaSu: {
        const std::string text = TextOf(*message);
        if (text.empty())
            return {};
        return IsEmojiOnly(text) ? "-emoji" : "";
    }
    // A kind that isn't listed above stays hidden, so a new ChatType needs a case here to show.
    default: return {};
    }
}

void UIChatItem::SendAgain() {
    // Keeps a second tap from sending the line twice once it is on its way again.
    if (line_->state == ChatLine::Failed)
        ThisNode().GetAbove<UIChatShow>()->SendAgain(line_);
}

void UIChatItem::OpenPage() { ThisNode().GetAbove<UIMyMessHaoYou>()->Btn_userBtn(); }

// -- Photos and films -------------------------------------------------------------------------------------

void UIChatItem::SetPhoto() {
    // If `extend` can't be parsed, photo_ becomes null. That also clears the photo of the row's
    // earlier line, so a tap can't open it.
    auto json = Json::Parse(line_->message->extend);
    photo_ = json ? engine::FromJson<JsonPhotoVideoDataList>(*json) : nullptr;
    // FitPhoto runs at once, to give the row its size and marks, and again through the callback
    // for the picture.
    PictureLoader::Show(Box, PhotoName(), DownType::Album, {this, &UIChatItem::FitPhoto});
    FitPhoto();
}

bool UIChatItem::IsFilm() const { return line_->message->sub_type == int(ChatType::video); }
std::string UIChatItem::PhotoName() const {
    if (!photo_)
        return "";
    return IsFilm() ? photo_->album_url_show : photo_->album_url;
}

// All are equally high, so that no line moves when its picture comes.
void UIChatItem::FitPhoto() {
    constexpr float Height = 440, Least = 240, Most = 700;
    auto texture = Box->Texture();
    // A message with no picture name has nothing to wait for, so it doesn't show as loading.
    const bool isComing = !texture && !PhotoName().empty();
    Play->SetActive(IsFilm() && photo_); // also one without a still, which may never come
    Loading->SetActive(isComing && !Play->IsSwitchedOn());
    // At a height of 440, a picture of 1920 by 1080 would be 782 wide and is held to 700; one of
    // 1000 by 2000 would be 220 and is widened to 240. Without a texture the widest is used.
    float width = texture ? Height * float(texture->Width()) / float(texture->Height()) : Most;
    auto size = Box->Get<engine::LayoutSize>();
    size->SetLeast({std::clamp(width, Least, Most), Height});
    size->SetPreferred(size->Least());
}

void UIChatItem::OpenPhoto() {
    // A failed line is sent again by a tap on its picture and doesn't open.
    if (line_->state == ChatLine::Failed)
        SendAgain();
    else if (photo_)
        PhotoVideoShowController::GetInstance()->Show(line_->message->sub_type, photo_);
}
