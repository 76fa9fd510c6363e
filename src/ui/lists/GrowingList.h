// GrowingList: a list that comes page by page; see ListPages. Its last row asks for more as soon as it comes into
// sight, or says that it didn't work and takes a tap. Hub/TeamGuests shows the template.
#pragma once

#include "core/util/Latest.h"
#include "engine/scene/Tween.h"

namespace engine {
class ListRow;
class ListView;
} // namespace engine

class GrowingList : public Behaviour {
public:
    DESCRIBED(GrowingList)

    void Load(); // the next rows, also after a failure

protected:
    void Created() override;
    void Enabled() override;
    void PerFrame() override;
    void Refresh();   // the rows are others
    void KeepPlace(); // before it, when some may have come above what the user reads
    void Restart();   // other rows are wanted, from the first one on
    // The first row in sight, which stays there with InsertAbove() when new ones come before it. None at the start,
    // where one sees them.
    Ref<engine::ListRow> BeingRead() const;
    void AskAnew(); // the server's rows have changed: an answer that is on its way may lack some

    virtual int Count() const { return 0; } // of the rows that are there
    virtual bool IsComplete() const { return true; }
    virtual void Ask(const Callback<bool>&) {}
    // Wraps what takes Ask()'s answer: nothing happens if other rows are wanted by then.
    template <class F>
    auto IfWanted(const F& take) const {
        return rows_.IfWanted(take);
    }
    virtual void ShowRow(const Ref<engine::ListRow>&, int) {}
    virtual std::string ThingAt(int) const { return ""; } // for lists whose rows change places

    Ref<engine::ListView> list;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void OnCame(const bool& came);
    void OnMoved();

    Ref<Node> nothing;
    Ref<Node> noMore; // in some: shows for a moment to whoever pulls the list past its end
    engine::Tween moment_;
    bool wantsMore_ = false, isLoading_ = false, hasFailed_ = false;
    Latest rows_{this};
};
