// MatItem: a cell that shows a paint with its price.
#pragma once

class MatInfo;
namespace engine {
class Label;
class Picture;
} // namespace engine

class MatItem : public Behaviour {
    DESCRIBED(MatItem)

    void SetItemData(const Shared<MatInfo>& itemData);
    void StartHave(); // its price, or that it is the user's

protected:
    Shared<MatInfo> matInfo;

private:
    Ref<engine::Picture> ig;
    Ref<engine::Label> text, sz;
    Ref<Node> layout, coin, diamond, haved;
};
