// ListPages: what has come so far of a list that the server gives page by page.
#pragma once

#include <algorithm>

template <class R>
struct ListPages {
    List<Shared<R>> rows;
    int page = 0; // the last one that came
    bool isComplete = false;

    // Rows come again when others moved them to a later page meanwhile; their ids tell.
    void Add(const List<Shared<R>>& more, int total, Text R::* id) {
        ++page;
        auto before = rows.size();
        for (const auto& row : more)
            if (row && std::ranges::none_of(
                           rows, [&](const auto& known) { return (*known).*id == (*row).*id; }))
                rows.push_back(row);
        const bool isNew = !std::exchange(isDueAgain_, false);
        isComplete = (isNew && rows.size() == before) || int(rows.size()) - gone_ >= total;
    }

    // The server's list has lost a row. Those behind it have moved up, so the next one is on the page that came last.
    void Shrink(int stillShown = 0) {
        gone_ += stillShown;
        if (page > 0 && !std::exchange(isDueAgain_, true))
            --page;
    }

private:
    bool isDueAgain_ = false;
    int gone_ = 0; // rows that still show here
};
