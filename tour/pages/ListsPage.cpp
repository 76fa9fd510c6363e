/*
 * Fills a list of 10,000 rows on demand: the list asks for a row by its index, and the cell on
 * that row writes name, place and head from the index alone. Rows hold no state that matters, so
 * one can serve any index. The count below the list is renewed each frame.
 */
#include "tour/pages/ListsPage.h"

#include "engine/controls/ListView.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"

DESCRIBE(ListsPage, Behaviour, FIELDS(mPeople, mRows))
DESCRIBE(ListsPageCell, Behaviour, FIELDS(mHead, mName, mMore))

constexpr const char* Names[] = {"Pepper", "Sami", "Mia", "Juno", "Theo",  "Noor",
                                 "Zola",   "Remy", "Kit", "Ines", "Bruno", "Lin"};

void ListsPage::FirstRun() { mPeople->Start(10'000, &ListsPage::OnGetItemByIndex); }

Ref<engine::ListRow> ListsPage::OnGetItemByIndex(const Ref<engine::ListView>& list, int index) {
    auto row = list->NewRow("item");
    row->Get<ListsPageCell>()->Show(index);
    return row;
}

void ListsPage::LateFrame() {
    auto rows = mPeople->Scroll()->content->ChildCount();
    mRows->SetText(Format("{0} rows exist", rows));
}

void ListsPageCell::Show(int index) {
    // 7 and 12 share no factor, so twelve rows in a row show twelve different names: index 0 gives
    // 0, 1 gives 7, and 2 gives 14 % 12 = 2, Mia.
    int person = index * 7 % 12;
    mName->SetText(Format("{0} {1}", Names[person], index + 1));
    mMore->SetText(index % 3 ? "In the hub" : "On stage at Midnight Karaoke");
    mHead->SetFill(engine::Theme::Current().MoodOf(index));
    // The pictures are numbered from 01 with two digits: person 8 has "heads/09", person 9
    // "heads/10".
    mHead->SetSprite(*engine::FindAsset<engine::Sprite>(
        Format("heads/{0}{1}", person < 9 ? "0" : "", person + 1)));
}
