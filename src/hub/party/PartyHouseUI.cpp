/*
 * Lists the people waiting for a microphone, straight from the model's queue. News about players
 * makes the list count and draw again, and rows are built on demand by index.
 */
#include "hub/party/PartyHouseUI.h"

#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "hub/party/UIPartyHouseCtr.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(PartyHouseUI, Behaviour, FIELDS(mloopListView, Nobody), METHODS(Close))

static const MaiXuInfoMgr& Waiting() { return UIPartyHouseCtr::Model()->infoMgr; }

void PartyHouseUI::Created() {
    for (const auto& news : {RefeshAllPlayer, RefeshOnePlayer})
        Watcher::On(news, {this, &PartyHouseUI::RefreshLoopList});
    mloopListView->Start(0, this, &PartyHouseUI::OmGetItemByIndex);
    RefreshLoopList();
}

void PartyHouseUI::RefreshLoopList() {
    mloopListView->SetCount(Waiting().TotalItemCount());
    // The count may be the same while people or names have changed, so the rows are drawn again
    // too.
    mloopListView->Refresh();
    Nobody->SetActive(Waiting().TotalItemCount() == 0);
}

Ref<engine::ListRow> PartyHouseUI::OmGetItemByIndex(const Ref<engine::ListView>& list, int index) {
    auto person = Waiting().FindInfoByIndex(index);
    // The queue may have become shorter since the list last counted; then there is no row.
    if (!person)
        return {};
    auto row = list->NewRow("item");
    // Indices start at 0, places at 1.
    row->ThisNode().Find("Place")->Get<engine::Label>()->SetText(ToText(index + 1));
    const std::string id = ToText(person->id), name = PlayerNames::NameOf(id);
    // Shows the id where no name is known.
    row->ThisNode().Find("Id")->Get<engine::Label>()->SetText(name.empty() ? id : name);
    PlayerNames::ShowHead(row->ThisNode(), id);
    return row;
}

void PartyHouseUI::Close() { SendMessage(GameCustomEvent::CLOSE_PARTYHOUSE_VIEW); }
