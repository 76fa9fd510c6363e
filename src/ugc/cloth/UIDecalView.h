// UIDecalView: the stickers that come onto a garment.
#pragma once

class UIDecalView final : public Behaviour {
    DESCRIBED(UIDecalView)

    void Show();
    void Hide() { ThisNode().SetActive(false); }

private:
    Ref<Node> MakeCell(const std::string& id) const;

    Ref<Node> Cell; // from the template
};
