// Banner: pictures that slide, one after the other and by a finger: {scroll: pages, Banner: {picture: 1}}, with one that is
// copied for each.
#pragma once

namespace engine {
class ItemStops;
class ScrollView;
} // namespace engine

class Banner final : public Behaviour {
    DESCRIBED(Banner)

    static constexpr float autoDragTime = 5; // seconds

    void InitList(const List<Text>& pictures);
    void MoveToPage(int index);
    int Current() const;

protected:
    void PerFrame() override;
    void Enabled() override { left_ = autoDragTime; }

private:
    Ref<Node> picture;
    int count_ = 0;
    float left_ = 0;                 // until the next one comes
    std::optional<int> draggedFrom_; // the one where the finger came, while it drags
    bool isHeld_ = false;            // until the next swipe
};
