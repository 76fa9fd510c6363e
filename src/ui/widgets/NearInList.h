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

    // Calls `near` at once outside of lists, and for nodes that are hidden in one: they may show only once this has
    // come. A new call replaces the node's last one.
    static void Await(Node& node, const Callback<>& near);

private:
    void LateFrame() override;
    bool IsNear() const;

    std::vector<Ref<engine::ScrollView>> lists_;
    Callback<> near_;
    bool isPlaced_ = false; // laid out since Await
};
