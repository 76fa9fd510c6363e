/*
 * Lists friends and enters the room of the one that is tapped. Each opening asks the server again,
 * and the answer fills the list or shows Nobody if it is empty. Hiding clears both, so the next
 * opening starts blank.
 */
#include "home/guide/scenehomeguidequitview.h"

#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "room/RoomDoors.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(VisitorData, Record, FIELDS(user_id, nickname, cnickname, avatar, room_id, scene_id))
DESCRIBE(scenehomeguidequitview, MoxForm, FIELDS(rectmain, Nobody), METHODS(HideForm))
DESCRIBE(HomeVisitorItem, Behaviour, FIELDS(Head, Name), METHODS(OnTap))

void scenehomeguidequitview::OpenForm() {
    MoxForm::OpenForm();
    SharedCall::Ask(
        PROTOCOLS::familyFriend, {},
        SharedCall::Read<VisitorData>("user_list", {this, &scenehomeguidequitview::OnGetVisitData}),
        &SharedCall::Ignore);
}

void scenehomeguidequitview::HideForm() {
    MoxForm::HideForm();
    Nobody->SetActive(false);
    visitors_ = {};
    // Start runs after visitors_ is emptied, so list and data agree on zero rows.
    rectmain->Start(0, this, &scenehomeguidequitview::OnGetVisitor);
}

void scenehomeguidequitview::OnGetVisitData(const Visitors& visitors) {
    // The answer can come after the form was hidden. Without this check it would refill what
    // HideForm cleared, and old friends would show at the next opening.
    if (!Visible())
        return;
    visitors_ = visitors;
    rectmain->Start(int(visitors.size()), this, &scenehomeguidequitview::OnGetVisitor);
    // Set only by an answer; a failed request is ignored and leaves Nobody hidden.
    Nobody->SetActive(visitors.empty());
}

Ref<engine::ListRow> scenehomeguidequitview::OnGetVisitor(const Ref<engine::ListView>& list,
                                                          int index) {
    if (index < 0 || index >= int(visitors_.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<HomeVisitorItem>()->Init(visitors_[std::size_t(index)]);
    return row;
}

void scenehomeguidequitview::OnClickVisitorData(const Shared<VisitorData>& visitor) {
    // The visit goes by room_id; scene_id plays no part in it.
    RoomDoors::Enter(visitor->room_id);
}

void HomeVisitorItem::Init(const Shared<VisitorData>& data) {
    mitemdata = data;
    PictureLoader::ShowHead(Head, data->avatar, data->user_id);
    Name->SetText(engine::PeersText(data->nickname));
}

void HomeVisitorItem::OnTap() {
    ThisNode().GetAbove<scenehomeguidequitview>()->OnClickVisitorData(mitemdata);
}
