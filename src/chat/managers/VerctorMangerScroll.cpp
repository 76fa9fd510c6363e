/*
 * Holds the helpers of a room in CommonList, with their ticks and names, and draws them as rows of
 * a ListView. Add enters somebody at once with what the room knows and asks the server for the
 * rest, which OnProfile fills in by id. Rows report their ticks by index through Select. Listeners
 * of changed are told when the ticked users or their names may differ.
 */
#include "chat/managers/VerctorMangerScroll.h"

#include "chat/managers/ManagerNameList.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>

DESCRIBE(VerctorMangerScroll, Behaviour, FIELDS(nothing))
DESCRIBE(VerctorMangerItem, Behaviour, FIELDS(Photo, nickText, selectButton), METHODS(OnSelect))

using engine::ListRow, engine::ListView;

void VerctorMangerScroll::Created() {
    list_ = Get<ListView>();
    // OnClick may have filled CommonList before this runs, so the view starts with the present
    // count and not with 0.
    list_->Start(int(CommonList.size()), this, &VerctorMangerScroll::OnGetItemByIndex);
}

void VerctorMangerScroll::ShowAll() {
    nothing->SetActive(CommonList.empty());
    if (!list_) // null until the list was open
        return;
    list_->SetCount(int(CommonList.size()));
    list_->Refresh();
}

void VerctorMangerScroll::OnClick(const List<Text>& userIds) {
    // Retries for the former list are dropped. Listeners hear of the emptied list once; those
    // added below start without a tick, so Add has nothing to announce.
    again_.End();
    CommonList.clear();
    ShowAll();
    changed();
    for (const Text& id : userIds)
        Add(id);
}

void VerctorMangerScroll::Add(const std::string& userId) {
    // Keeps the ids unique, which OnProfile relies on: it fills in only the first match.
    if (std::ranges::find(CommonList, userId, &VerticalUserSet::userid) != CommonList.end())
        return;
    auto chat = CommonChatSystemController::GetInstance()->commonChatSystemView;
    auto here = chat ? chat->people->Find(userId) : nullptr;
    // isKnown stays false even if the name was found here, so the server is asked for these people
    // too.
    CommonList.push_back({userId, here ? here->userName : "", here ? here->selfTexturePath : ""});
    AskWho(userId);
    ShowAll();
}

void VerctorMangerScroll::AskWho(const std::string& userId) {
    // A refusal doesn't repeat its own request but leads to AskForMissing, which asks for
    // everybody still unknown.
    auto refused = [this](const Json&) {
        again_.LaterOnce({this, &VerctorMangerScroll::AskForMissing});
    };
    CommonChatSystemProxy::GetUserInfo(
        userId, {this, [=, this](const Json& reply) { OnProfile(userId, reply); }},
        {this, refused});
}

void VerctorMangerScroll::AskForMissing() {
    if (!ThisNode().GetAbove<ManagerNameList>()->IsOpen())
        return;
    // A copy, so that a change of CommonList during AskWho can't break the loop.
    for (const auto& user : std::vector(CommonList))
        if (!user.isKnown)
            AskWho(user.userid);
}

void VerctorMangerScroll::OnProfile(const std::string& userId, const Json& reply) {
    // Looked up by id because rows may have moved while the request was under way.
    auto user = std::ranges::find(CommonList, userId, &VerticalUserSet::userid);
    if (user == CommonList.end()) // they may have been removed meanwhile
        return;
    user->isKnown = true;
    user->nickname = reply["user_info"]["nickname"].AsText();
    user->avatar = reply["user_info"]["avatar"].AsText();
    if (list_)
        list_->RefreshRow(int(user - CommonList.begin()));
    // Listeners work with the ticked users, so a new name matters to them only for one of those.
    if (user->select)
        changed();
}

void VerctorMangerScroll::Select(int index, bool select) {
    // The row isn't redrawn, as the tick comes from its own box. at() throws if the index is
    // outside the list.
    CommonList.at(index).select = select;
    changed();
}
std::vector<VerctorMangerScroll::VerticalUserSet> VerctorMangerScroll::Ticked() const {
    std::vector<VerticalUserSet> ticked;
    std::ranges::copy_if(CommonList, std::back_inserter(ticked), &VerticalUserSet::select);
    return ticked;
}

void VerctorMangerScroll::SetUserStatus(bool select) {
    for (auto& user : CommonList)
        user.select = select;
    // The rows are redrawn here because the ticks were changed from outside their boxes.
    ShowAll();
    changed();
}

void VerctorMangerScroll::RemoveList(const std::vector<std::string>& userIds) {
    std::erase_if(CommonList, [&](const VerticalUserSet& user) {
        return std::ranges::find(userIds, user.userid) != userIds.end();
    });
    ShowAll();
    changed();
}

Ref<ListRow> VerctorMangerScroll::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    if (index < 0 || index >= int(CommonList.size()))
        return {};
    auto row = list->NewRow("item");
    row->SetThing(CommonList[index].userid);
    row->Get<VerctorMangerItem>()->SetItemData(CommonList[index]);
    return row;
}

// -- One of them ------------------------------------------------------------------------------------------------

void VerctorMangerItem::SetItemData(const VerctorMangerScroll::VerticalUserSet& user) {
    PictureLoader::ShowHead(Photo, user.avatar, user.userid);
    nickText->SetText(engine::PeersText(user.nickname));
    // Silently, or filling a row could come back through OnSelect as a tick that nobody made.
    selectButton->SetOnSilently(user.select);
}
void VerctorMangerItem::OnSelect(bool on) {
    ThisNode().GetAbove<VerctorMangerScroll>()->Select(Get<ListRow>()->Index(), on);
}
