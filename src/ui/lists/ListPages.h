// ListPages: what has come so far of a list that the server gives page by page.
#pragma once

#include <algorithm>
#include <limits>

template <class R>
struct ListPages {
    List<Shared<R>> rows;
    int page = 0; // the last one that came
    bool isComplete = false;

    static constexpr int Unknown =
        std::numeric_limits<int>::max(); // a total of which only the end is told

    // Rows come again when others moved them to a later page meanwhile; their ids tell.
    void Add(const List<Shared<R>>& more, int total, Text R::* id) {
        total = std::max(total, 0);
        const int length = page > 0 ? std::max(1, passed_ / page) : 1;
        if (least_ == Unknown) // not after GoBack(): two totals in turn would lead there for ever
            most_ = total;
        else if (total > most_ && total != Unknown) { // new ones came first, and push the others on
            const int fresh = total - most_;
            again_ = std::max(again_, page) + (fresh + length - 1) / length;
            least_ += fresh;
            most_ = total;
        }
        const int lost = page > 0 && least_ != Unknown ? least_ - total : 0;
        least_ = std::min(least_, total);
        ++page;
        cameAt_ = Clock::SinceStart();
        passed_ += int(more.size());
        auto before = rows.size();
        for (const auto& row : more)
            if (row && std::ranges::none_of(
                           rows, [&](const auto& known) { return (*known).*id == (*row).*id; }))
                rows.push_back(row);
        isComplete = passed_ >= total || (rows.size() == before && page > again_);
        if (lost > 0)
            GoBack((lost + length - 1) / length, length);
    }

    // Something of the user's own, wherever the server has it. Pages before and after may have it, too.
    void PutFirst(const Shared<R>& row, Text R::* id) {
        std::erase_if(rows, [&](const auto& known) { return (*known).*id == (*row).*id; });
        rows.insert(rows.begin(), row);
    }

    // The server's list has lost a row, and those behind it have moved up, onto pages that came already: all are asked
    // for again. What is on its way was asked for before, and isn't to be added.
    void Shrink() {
        again_ = std::max(again_, page);
        page = passed_ = 0;
        least_ = Unknown;
        constexpr double patience = 10; // s
        // The last page may have come after the server had lost the row, but before it said so.
        isComplete = isComplete && Clock::SinceStart() > cameAt_ + patience;
    }
    // It has one more, on whatever page.
    void Grow() {
        Shrink();
        isComplete = false;
    }

protected:
    int passed_ = 0; // rows of the server's list, up to the page that came last

private:
    // Others' rows have gone meanwhile, and as many have moved up onto pages before the one that came last.
    void GoBack(int pages, int length) {
        again_ = std::max(again_, page);
        page = std::max(0, page - 1 - pages);
        passed_ = page * length;
        isComplete = false;
    }

    int again_ = 0; // pages up to this one may bring nothing new
    // Totals so far: some servers tell now this one, now that one.
    int least_ = Unknown, most_ = 0;
    double cameAt_ = 0;
};
