// FloatingButton: a button over the list of its tab. While the list flies past, it shows its icon only.
#pragma once

namespace engine {
class ScrollView;
}

class FloatingButton final : public Behaviour {
    DESCRIBED(FloatingButton)

    void Created() override;
    void PerFrame() override;

private:
    Ref<engine::ScrollView> list;
    Ref<Node> Label; // of the button
};
