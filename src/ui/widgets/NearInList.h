// NearInList: tells once when a node comes near what is seen of the lists around it, so that what only they show is
// fetched when somebody scrolls there.
//
//   NearInList::Await(ThisNode(), {this, &Cell::Load});
#pragma once

namespace engine {
class ScrollView;
}

class NearInList final : public Behaviour {
    DESCRIBED(NearInList)

    // At once outside of lists, and for what is hidden in one: it may be shown when what it awaits has come. In the
    // place of what was awaited for the node before.
    static void Await(Node& node, const Callback<>& near);

private:
    void LateFrame() override;
    bool IsNear() const;

    std::vector<Ref<engine::ScrollView>> lists_;
    Callback<> near_;
    bool isPlaced_ = false; // by a layout since it was asked
};
