/*
 * Shows works in a scrolling list whose row 0 is a card with a note and whose later rows hold
 * several works side by side. UgcGrid::Show stores the works and sets the number of rows; the list
 * then calls OnGetItemByIndex for a row, which fills its UgcCells. Rows are used again for other
 * works, so a cell sets or hides whatever parts its template has.
 */
#include "ugc/create/UgcGrid.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(UgcCell, Behaviour,
         FIELDS(Icon, Name, About, Likes, Uses, Cost, New, Counts, Taken, Price, Coin, Diamond),
         METHODS(Open, Like))
DESCRIBE(UgcGrid, Behaviour, FIELDS(list, nothing, columns))

// -- A work --------------------------------------------------------------------------------------------------------

void UgcCell::Show(const UgcWork& work) {
    open_ = work.open;
    const bool isNew = work.kind == UgcWork::Kind::New;
    PictureLoader::Show(Icon, work.icon, DownType::Texture);
    if (New)
        New->SetActive(isNew);
    if (Name)
        Name->SetText(engine::PeersText(Translated(work.name)));
    if (About)
        About->SetText(engine::PeersText(work.about));
    isLiked_ = work.isLiked;
    if (Counts) {
        Counts->SetActive(!isNew);
        // Counts may just have been switched off, so inactive nodes are searched too. Silently,
        // since filling a cell is not a tap by the user.
        Counts->GetBelow<engine::Toggle>(Inactive::Include)->SetOnSilently(*isLiked_);
    }
    if (Likes) {
        Likes->ThisNode().SetActive(work.likes > 0); // a 0 would tell that nobody came
        ConstantUtils::SetLargeNumber(Likes, work.likes);
    }
    if (Uses) {
        // A template that has Uses needs Taken as well.
        Taken->SetActive(work.uses > 0);
        Uses->SetText(ToText(work.uses));
    }
    if (!Price)
        return;
    // Exactly "0" means no price, and diamonds go before coins: zs "20" with jb "300" shows 20
    // diamonds, zs "0" with jb "300" shows 300 coins, and two "0" hide Price.
    const bool isForDiamonds = work.zs != "0";
    Price->SetActive(!isNew && (isForDiamonds || work.jb != "0"));
    Diamond->SetActive(isForDiamonds);
    Coin->SetActive(!isForDiamonds);
    Cost->SetText(MainAccountData::MoneyNumShow(engine::ToInt(isForDiamonds ? work.zs : work.jb)));
}

// -- All of them ---------------------------------------------------------------------------------------------------

void UgcGrid::Created() {
    nothing->SetActive(false);
    list->Start(1, this, &UgcGrid::OnGetItemByIndex);
}

void UgcGrid::Show(std::vector<UgcWork> works) {
    works_ = std::move(works);
    // Rounded up, plus the card: 5 works in 2 columns make 3 + 1 = 4 rows, and no works leave 1.
    list->SetCount(1 + (int(works_.size()) + columns - 1) / columns);
    list->Refresh();
    nothing->SetActive(works_.empty());
}

// Does nothing once works are there, so a late call cannot replace them. An empty list is passed
// over, or the sign for nothing would come up too early.
void UgcGrid::Begin(const std::vector<UgcWork>& works) {
    if (works_.empty() && !works.empty())
        Show(works);
}

void UgcGrid::SetNote(const std::string& text) {
    // Kept, because row 0 may be made again after it has scrolled away.
    note_ = text;
    list->RefreshRow(0);
}

Ref<engine::ListRow> UgcGrid::OnGetItemByIndex(const Ref<engine::ListView>& rows, int index) {
    if (index == 0) {
        auto card = rows->NewRow("card");
        if (auto note = card->ThisNode().FindDeep("Note"); note && !note_.empty())
            note->Get<engine::Label>()->SetText(note_);
        return card;
    }
    auto row = rows->NewRow("item");
    // Row 0 is the card, so with 2 columns row 3 begins at work (3 - 1) * 2 = 4. Of 5 works it
    // shows that one and switches its second cell off. columns has to match the cells in the
    // "item" template, or works would be skipped or shown twice.
    auto work = std::size_t(index - 1) * columns;
    for (const auto& cell : row->ThisNode().GetAllBelow<UgcCell>(Inactive::Include)) {
        cell->ThisNode().SetActive(work < works_.size());
        if (work < works_.size())
            cell->Show(works_[work++]);
    }
    return row;
}
