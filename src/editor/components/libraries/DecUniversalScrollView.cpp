/*
 * Shows the entries of the Library above it in the node tree, either as a grid of offers or as the
 * list of what a thing has. The list asks the library for counts and for more entries, and ShowRow
 * hands each cell its index. A cell keeps only that index and its last look, and sends every press
 * back to the library.
 */
#include "editor/components/libraries/DecUniversalScrollView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListRow.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(DecUniversalScrollView, GrowingList, FIELDS(isBound, columns))
DESCRIBE(DecUniversalItem, Behaviour, FIELDS(textName, IndexText, aniIcon, select),
         METHODS(Choose, Add, Open, Remove, UpData, DownData, TopData))

void DecUniversalScrollView::Created() {
    // Count, IsComplete and Ask all go through library_, so it is found before the base sets up
    // the list.
    library_ = ThisNode().GetAbove<Library>();
    GrowingList::Created();
}

int DecUniversalScrollView::Count() const {
    // Rounded up, so that a last row that is not full counts too: 10 entries in 4 columns give (10
    // + 3) / 4 = 3 rows. columns has to be at least 1.
    return (library_->Count(Tab()) + columns - 1) / columns;
}
bool DecUniversalScrollView::IsComplete() const { return isBound || library_->IsComplete(); }
void DecUniversalScrollView::Ask(const Callback<bool>& done) { library_->Load(done); }

void DecUniversalScrollView::ShowRow(const Ref<engine::ListRow>& row, int index) {
    int next = index * columns;
    // Hidden cells have to be found as well, since a row is used again for other entries. With 10
    // entries in 4 columns, row 2 shows 8 and 9 and hides its other two cells.
    for (const auto& cell : row->ThisNode().GetAllBelow<DecUniversalItem>(Inactive::Include)) {
        bool isThere = next < library_->Count(Tab());
        cell->ThisNode().SetActive(isThere);
        if (isThere)
            cell->SetItemData(this, next++);
    }
}

// -- An entry --------------------------------------------------------------------------------------------------------

void DecUniversalItem::SetItemData(const Ref<DecUniversalScrollView>& list, int index) {
    list_ = list;
    index_ = index;
    const auto look = list->Source().LookAt(list->Tab(), index);
    // A press that began on the former entry must not end as a press on the one that has taken its
    // place.
    if (std::exchange(look_, look) != look) // others move up when one is removed
        engine::Pointers::Forget(ThisNode());
    ShowTranslated(textName, look.name);
    if (IndexText)
        IndexText->SetText(ToText(index + 1));
    if (aniIcon)
        PictureLoader::Show(aniIcon, look.icon, look.kind);
    if (select)
        select->SetActive(list->Source().IsChosen(index));
}

void DecUniversalItem::Choose() { list_->Source().Choose(index_); }
void DecUniversalItem::Add() { list_->Source().Add(index_); }

void DecUniversalItem::Open() { list_->Source().Open(index_); }
void DecUniversalItem::Remove() { list_->Source().Remove(index_); }
void DecUniversalItem::UpData() { Move(index_ - 1); }
void DecUniversalItem::DownData() { Move(index_ + 1); }
void DecUniversalItem::TopData() { Move(0); }
void DecUniversalItem::Move(int to) {
    // Up on the first entry gives -1, down on the last gives the count, and top on the first gives
    // its own index; all three do nothing.
    if (to >= 0 && to < list_->Source().Count(Library::Bound) && to != index_)
        list_->Source().Move(index_, to);
}
