#include "social/feed/Dongtainewmessageplane.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "social/feed/DongTaiNewController.h"
#include "social/homepage/RoleAvatar.h"
#include "ui/widgets/PictureLoader.h"
#include "util/GameTool.h"

using engine::PeersText;
using Feed = DongTaiNewController;

DESCRIBE(DongTainewmessageList, GrowingList)
DESCRIBE(Dongtainewmessageitem, Behaviour,
         FIELDS(restexture, picon, vip, pname, createtime, content), METHODS(BgClick, ToUserInfo))
DESCRIBE(Dongtainewmessageplane, Behaviour, FIELDS(tainewmessageList), METHODS(BackClick))

void Dongtainewmessageplane::InitData() {
    SetActive(true);
    tainewmessageList->ShowList();
}

void Dongtainewmessageplane::BackClick() { SetActive(false); }

// -- The list -------------------------------------------------------------------------------------------------------

void DongTainewmessageList::ShowList() {
    dongtaimessageDataList = {};
    Restart();
}

void DongTainewmessageList::Ask(const Callback<bool>& done) {
    constexpr int pageSize = 10;
    Callback<Shared<DongTaiMessageList>> take{
        this, [=, this](const auto& notices) {
            dongtaimessageDataList.Add(notices->list, notices->total, &DongTaiMessage::message_id);
            done(true);
            if (dongtaimessageDataList.page == 1) // with which the server counts them as read
                Feed::GetInstance()->GetMessageCount();
        }};
    Feed::GetInstance()->GetMessageList(IfWanted(take), dongtaimessageDataList.page + 1, pageSize,
                                        [=] { done(false); });
}

void DongTainewmessageList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<Dongtainewmessageitem>()->InitData(dongtaimessageDataList.rows[std::size_t(index)]);
}

// -- A notice -------------------------------------------------------------------------------------------------------

static std::string Deed(const DongTaiMessage& notice) {
    const bool isRoom = notice.album_type == DongTaiMessage::Room;
    switch (notice.type) {
    case DongTaiMessage::Like: return Translated(isRoom ? "赞了你的房间" : "Like Your Post");
    case DongTaiMessage::Comment:
        return Translated(isRoom ? "评论了你的房间：" : "Comment you:") + PeersText(notice.content);
    case DongTaiMessage::Reply: return Translated("Reply you:") + PeersText(notice.content);
    default: return PeersText(Translated(notice.type_desc));
    }
}

void Dongtainewmessageitem::InitData(const Shared<DongTaiMessage>& notice) {
    dongTaiMessage = notice;
    const MasterData& who = *notice->master;
    picon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(who.user_id)));
    PictureLoader::ShowHead(picon, who.avatar);
    PictureLoader::Show(vip, RoleAvatar::GetUrl(who.vip_level, who.vip_etime), DownType::Texture);
    pname->SetText(PeersText(who.nickname));
    createtime->SetText(
        GameTool::TimeOffsetShow(notice->create_time, MainAccountData::Instance()->ServerTime()));
    content->SetText(Deed(*notice));
    restexture->ThisNode().SetActive(!notice->album_url.empty());
    PictureLoader::Show(restexture, notice->album_url, DownType::Album);
}

void Dongtainewmessageitem::BgClick() {
    Feed::GetInstance()->ClickMessage(dongTaiMessage->type, dongTaiMessage->extend);
}
void Dongtainewmessageitem::ToUserInfo() {
    Feed::GetInstance()->ToUserInfo(dongTaiMessage->master->user_id);
}
