// ListPages: what has come so far of a list that the server gives page by page.
#pragma once

#include <algorithm>
#include <limits>

template <class R>
struct ListPages {
    List<Shared<R>> rows;
    int page = 0; // the last one that came
    bool isComplete = false;

    // No total is told: the end is where nothing new comes.
    static constexpr int Unknown = std::numeric_limits<int>::max();

    // Rows come again when others moved them to a later page meanwhile; their ids tell.
    void Add(const List<Shared<R>>& more, int total, Text R::* id) {
        ++page;
        passed_ += int(more.size());
        const auto before = rows.size();
        for (const auto& row : more)
            if (row && std::ranges::none_of(
                           rows, [&](const auto& known) { return (*known).*id == (*row).*id; }))
                rows.push_back(row);
        const bool isNew = rows.size() > before;
        isComplete = more.empty() || passed_ >= total || (total == Unknown && !isNew);
    }

    // Something of the user's own, wherever the server has it. Pages before and after may have it, too.
    void PutFirst(const Shared<R>& row, Text R::* id) {
        std::erase_if(rows, [&](const auto& known) { return (*known).*id == (*row).*id; });
        rows.insert(rows.begin(), row);
    }

    // The server's list has lost a row, and those behind it have moved up, onto pages that came already: all are asked
    // for again. What is on its way was asked for before, and isn't to be added. Only where a total is told: else the first
    // page, which brings nothing new, would be the end.
    void Shrink() {
        if (!isComplete)
            page = passed_ = 0;
    }
    // The server's list has one more row, on whatever page.
    void Grow() {
        isComplete = false;
        Shrink();
    }

protected:
    int passed_ = 0; // rows of the server's list, up to the page that came last
};
