// FilmRows: films side by side in the rows of a list, whose template has a cell for each place.
//
//   FilmRows::Show(mLoopListView, films, 3, this, &Shelf::OnGetItemByIndex);
//   return FilmRows::Fill<ShelfItem>(list, row, films, 3); // in OnGetItemByIndex
#pragma once

#include "components/screens/ScreenVideoSelect.h"
#include "engine/controls/ListView.h"

class FilmRows {
public:
    using Films = List<Shared<AnimatorEditor::ScreenVideoSelect>>;

    template <class Owner, class Provider>
    static void Show(const Ref<engine::ListView>& list, const Films& films, int inRow, Owner* owner,
                     Provider provider) {
        const int rows = (int(films.size()) + inRow - 1) / inRow;
        if (!list->IsStarted())
            list->Start(rows, owner, provider);
        list->SetCount(rows);
        list->Refresh();
    }

    template <class Cell>
    static Ref<engine::ListRow> Fill(const Ref<engine::ListView>& list, int row, const Films& films,
                                     int inRow) {
        auto cells = list->NewRow("item");
        std::string all;
        for (int i = 0; i < inRow; ++i) {
            const auto at = std::size_t(row * inRow + i);
            auto cell = cells->ThisNode().Child(i);
            cell->SetActive(at < films.size());
            if (at >= films.size())
                continue;
            all += films[at]->video_url + " ";
            cell->Get<Cell>()->SetItemData(films[at]);
        }
        cells->SetThing(all); // others add films, and the oldest ones go
        return cells;
    }
};
