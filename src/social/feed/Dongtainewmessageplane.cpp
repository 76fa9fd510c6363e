/*
 * Lists the notices page by page and keeps new ones coming in at the top. Opening the plane
 * empties the list and starts again; Ask then fetches the page after the last one held. When a
 * count above zero is announced while the list is open, the first page is fetched again and
 * PutFirst merges it in. The message_id tells notices apart, so that one already held isn't added
 * twice.
 */
#include "social/feed/Dongtainewmessageplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "social/feed/DongTaiNewController.h"
#include "social/homepage/VipFrame.h"
#include "ui/widgets/AgeText.h"
#include "ui/widgets/PictureLoader.h"

#include <ranges>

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

void DongTainewmessageList::Created() {
    GrowingList::Created();
    // Bound once and not with each opening, so OnCounted checks for itself whether the list is
    // open.
    Watcher::On(Feed::dongtaimessagecount, {this, &DongTainewmessageList::OnCounted});
}

void DongTainewmessageList::ShowList() {
    // Emptied before Restart, so that Ask counts from the first page again.
    dongtaimessageDataList = {};
    Restart();
}

constexpr int pageSize = 10;

// Some have come while the list is open.
void DongTainewmessageList::OnCounted(const int& unread) {
    // A count of zero brings nothing to fetch, and PutFirst itself asks for the count again.
    // Before the first page is in, Ask is still fetching it; a closed list is filled anew when it
    // opens.
    if (unread > 0 && dongtaimessageDataList.page > 0 && ThisNode().IsActive())
        Feed::GetInstance()->GetMessageList(
            IfWanted(Callback<Shared<DongTaiMessageList>>{this, &DongTainewmessageList::PutFirst}),
            1, pageSize, {});
}
void DongTainewmessageList::PutFirst(const Shared<DongTaiMessageList>& newest) {
    auto& known = dongtaimessageDataList;
    const std::size_t before = known.rows.size(), came = newest->list.size();
    // Each one goes to the very top, so the last must go in first: 9, 8, 7 are put in as 7, 8, 9
    // and read 9, 8, 7 again.
    for (const auto& notice : newest->list | std::views::reverse)
        known.PutFirst(notice, &DongTaiMessage::message_id);
    // Only those not yet held make the list longer: with 20 held, 10 that came and 23 afterwards,
    // 3 are fresh.
    const std::size_t fresh = known.rows.size() - before;
    if (fresh == 0)
        return;
    // Merging would then leave a gap between the new ones and the old that later pages don't fill,
    // so the list starts over.
    if (fresh == came) // all are new: there may be more of them on the next page
        ShowList();
    else {
        // Tells the list how many rows came in above, for a reader who is in the middle of it.
        if (BeingRead())
            list->InsertAbove(0, int(fresh));
        Refresh();
    }
    Feed::GetInstance()->GetMessageCount(); // they are read now
}

void DongTainewmessageList::Ask(const Callback<bool>& done) {
    Callback<Shared<DongTaiMessageList>> take{
        this, [=, this](const auto& notices) {
            // Must come before done(true), as Count and IsComplete read from here. It also moves
            // the page on, so page is 1 below after the first answer.
            dongtaimessageDataList.Add(notices->list, notices->total, &DongTaiMessage::message_id);
            done(true);
            if (dongtaimessageDataList.page == 1) // reading the first page marks all as read
                Feed::GetInstance()->GetMessageCount();
        }};
    Feed::GetInstance()->GetMessageList(IfWanted(take), dongtaimessageDataList.page + 1, pageSize,
                                        [=] { done(false); });
}

void DongTainewmessageList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const auto& notice = dongtaimessageDataList.rows[std::size_t(index)];
    // The index won't do as a mark: after three new notices, the one at 0 is at 3.
    row->SetThing(notice->message_id); // new ones push it down
    row->Get<Dongtainewmessageitem>()->InitData(notice);
}

// -- A notice -------------------------------------------------------------------------------------------------------

static std::string Deed(const DongTaiMessage& notice) {
    // Likes and comments are worded differently for a room; replies and the other types are not.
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
    PictureLoader::ShowHead(picon, who.avatar, who.user_id);
    VipFrame::Show(vip, who.vip_level, who.vip_etime);
    pname->SetText(PeersText(who.nickname));
    AgeText::Show(createtime, notice->create_time);
    content->SetText(Deed(*notice));
    // Set both ways, so that a row filled a second time doesn't keep the picture of its earlier
    // notice.
    restexture->ThisNode().SetActive(!notice->album_url.empty());
    PictureLoader::Show(restexture, notice->album_url, DownType::Album);
}

void Dongtainewmessageitem::BgClick() {
    Feed::GetInstance()->ClickMessage(dongTaiMessage->type, dongTaiMessage->extend);
}
void Dongtainewmessageitem::ToUserInfo() {
    Feed::GetInstance()->ToUserInfo(dongTaiMessage->master->user_id);
}
