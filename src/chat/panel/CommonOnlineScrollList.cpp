/*
 * Sorts the people in a room and shows each as a row. OnClick stores the list, puts it in order
 * and gives the ListView its length; the ListView then asks OnGetItemByIndex for rows, and each
 * CommonOnlineItem fills itself from its person. An index means a place in CommonList as it stands
 * now, so a new list needs both the new count and a refresh.
 */
#include "chat/panel/CommonOnlineScrollList.h"

#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatPushList.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>

DESCRIBE(CommonOnlineScrollList, Behaviour)
DESCRIBE(CommonOnlineItem, Behaviour, FIELDS(photo, Typeidentity, volume, txt_name),
         METHODS(OpenCard))

using engine::ListRow, engine::ListView;

void CommonOnlineScrollList::Created() {
    list_ = Get<ListView>();
    // OnClick may have stored people before this, so the list starts with their number.
    list_->Start(int(CommonList.size()), this, &CommonOnlineScrollList::OnGetItemByIndex);
}

void CommonOnlineScrollList::OnClick(const List<Shared<CommonChatPushList>>& people) {
    CommonList = people;
    if (voiceHouseTyple == VoiceHouseTyple::Normal || voiceHouseTyple == VoiceHouseTyple::Special)
        std::ranges::sort(CommonList, {}, [](const auto& person) {
            // Compared from left to right, and false sorts before true. Among people of equal
            // sortLeave, seats taken at 20 and 50 come in that order, then those without a seat.
            // Their time counts as 0, so userid alone orders them and the order doesn't jump
            // between refreshes.
            return std::tuple(person->sortLeave, !person->MicLink,
                              person->MicLink ? person->UpVoicetime : 0, person->userid);
        });
    if (!list_) // null until the list was open
        return;
    list_->SetCount(int(CommonList.size()));
    list_->Refresh();
}

Ref<ListRow> CommonOnlineScrollList::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    if (index < 0 || index >= int(CommonList.size()))
        return {};
    auto row = list->NewRow("item");
    row->SetThing(CommonList[index]->userid); // rows move up when somebody begins to talk
    row->Get<CommonOnlineItem>()->SetItemData(CommonList[index]);
    return row;
}

void CommonOnlineItem::SetItemData(const Shared<CommonChatPushList>& person) {
    data = person;
    PictureLoader::ShowHead(photo, person->selfTexturePath, person->userid);
    photo->SetRing(person->IsTalking() ? engine::Outline("second") : engine::Outline());
    txt_name->SetText(engine::PeersText(person->userName));
    bool isOwner = person->sortLeave == CommonChatPushList::Owner;
    // Guests have no badge; of the others, the owner gets the crown and the rest the star.
    Typeidentity->ThisNode().SetActive(person->sortLeave != CommonChatPushList::Guest);
    Typeidentity->SetIcon(isOwner ? "crown" : "star-on");
    volume->ThisNode().SetActive(person->MicLink);
    volume->SetIcon(person->MicStatus ? "mic" : "mic-off");
}

void CommonOnlineItem::OpenCard() { (*CommonChatMono::Instance)->PersonInfo(data->userid); }
