// PlayMatePages: what has come so far of a list that the server gives page by page.
#pragma once

template <class R>
struct PlayMatePages {
    List<Shared<R>> rows;
    int page = 0; // the last one that came
    bool isComplete = false;

    void Add(const List<Shared<R>>& more, int total) {
        ++page;
        for (const auto& row : more)
            rows.push_back(row);
        isComplete = more.empty() || int(rows.size()) >= total;
    }
};
