// PageChain: pages of one kind, one over the other, with what leads from one to the next between them: whoever is found
// on a list has a page, and from there one comes to another list. "Back" finds each of them as it was.
//
//   PageChain<CommonRankListView> lists_;
//   lists_.Open(EnumUIView::CommonRankListView);
//   lists_.Last()->Load(contest);
#pragma once

#include "ui/stack/UIManager.h"

#include <vector>

namespace brask::uikit {

template <class V>
class PageChain {
public:
    Ref<V> Last() {
        std::erase(pages_, nullptr); // pages may close without the chain
        return pages_.empty() ? Ref<V>() : pages_.back();
    }
    const std::vector<Ref<V>>& All() const { return pages_; } // some may have closed

    // A new one, unless the last one shows: that comes to the front. True when it is new.
    bool Open(EnumId viewId) {
        auto page = Last();
        if (page && !page->IsShow()) // so the new one opens above what covers it
            page = nullptr;
        if (!UIManager::Open(page, viewId))
            return false;
        pages_.push_back(page);
        return true;
    }
    void Close() { // closes the last one
        auto page = Last();
        if (!page)
            return;
        pages_.pop_back();
        UIManager::Close(page);
    }
    void CloseAll() {
        while (Last())
            Close();
    }

private:
    std::vector<Ref<V>> pages_;
};

} // namespace brask::uikit
