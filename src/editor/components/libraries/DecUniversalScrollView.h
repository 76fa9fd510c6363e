// DecUniversalScrollView: a list of a library panel: cells to choose from, several in a row, or one by one what the thing
// has, with buttons to put it in order.
#pragma once

#include "editor/components/libraries/Library.h"
#include "ui/lists/GrowingList.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class DecUniversalScrollView final : public GrowingList {
    DESCRIBED(DecUniversalScrollView)

    void Renew() { GrowingList::Refresh(); }
    void BeginAnew() { GrowingList::Restart(); } // with other entries
    Library& Source() const { return *library_; }
    Library::Tab Tab() const { return isBound ? Library::Bound : Library::Offered; }

protected:
    void Created() override;
    int Count() const override;
    bool IsComplete() const override;
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    Ref<Library> library_;

    // From the template.
    bool isBound = false; // what the thing has
    int columns = 1;
};

class DecUniversalItem final : public Behaviour {
    DESCRIBED(DecUniversalItem)

    void SetItemData(const Ref<DecUniversalScrollView>& list, int index);

    void Choose();
    void Add();
    void Open();
    void Remove();
    void UpData();
    void DownData();
    void TopData();

private:
    void Move(int to);

    Ref<DecUniversalScrollView> list_;
    int index_ = 0;
    Library::Look look_;

    // From the template; each may be missing.
    Ref<engine::Label> textName, IndexText;
    Ref<engine::Picture> aniIcon;
    Ref<Node> select; // shows on the chosen one
};
