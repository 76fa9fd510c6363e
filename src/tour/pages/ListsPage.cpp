/*
 * Fills a long list with made-up people and shows how few rows serve it. The page hands over plain
 * numbers once, then counts the row nodes each late frame; a cell makes up its person from its
 * index alone.
 */
#include "tour/pages/ListsPage.h"

#include "engine/controls/ListView.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/lists/UniversityLoopDataVerticalScrollView.h"

DESCRIBE(ListsPage, Behaviour, FIELDS(mPeople, mRows))
DESCRIBE(ListsPageCell, UniversityLoopDataItem, FIELDS(mHead, mName, mMore))

constexpr const char* Names[] = {"Pepper", "Sami", "Mia", "Juno", "Theo",  "Noor",
                                 "Zola",   "Remy", "Kit", "Ines", "Bruno", "Lin"};

void ListsPage::FirstRun() {
    std::vector<int> people;
    for (int i = 0; i < 10'000; ++i)
        people.push_back(i);
    mPeople->OnClick(people);
}

void ListsPage::LateFrame() {
    auto rows = mPeople->Get<engine::ListView>()->Scroll()->content->ChildCount();
    mRows->SetText(Format("{0} rows exist", rows));
}

void ListsPageCell::SetItemData(const Any& itemData, int itemIndex) {
    UniversityLoopDataItem::SetItemData(itemData, itemIndex);
    // 7 and 12 share no factor, so twelve rows running show twelve different people: rows 0, 1, 2
    // give 0, 7, 2.
    int person = itemIndex * 7 % 12;
    mName->SetText(Format("{0} {1}", Names[person], itemIndex + 1));
    mMore->SetText(itemIndex % 3 ? "In the hub" : "On stage at Midnight Karaoke");
    mHead->SetFill(engine::Theme::Current().MoodOf(itemIndex));
    // Files count from 01: person 8 takes "09", person 9 "10".
    mHead->SetSprite(*engine::FindAsset<engine::Sprite>(
        Format("heads/{0}{1}", person < 9 ? "0" : "", person + 1)));
}
