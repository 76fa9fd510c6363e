// ShapePanel: what of a kind can be shaped on the editor's avatar: sliders, and a pad for what moves two ways.
//
//   shapes->Show(elements); // Shared<ElementListData>
#pragma once

namespace engine {
class Slider;
}
class ControllPanel;
class ElementListData;

class ShapePanel final : public Behaviour {
    DESCRIBED(ShapePanel)
    using Element = Shared<ElementListData>;

    void Show(const List<Element>& elements);
    void Clear();
    void Refresh(); // as the avatar is now

protected:
    void Created() override;

private:
    void AddPads(const List<Element>& sliders, const List<Element>& pads);
    void ShowSliders(const List<Element>& elements);

    Ref<Node> Content, customElementList_2, customElementCell_2, customElementList_4,
        customElementCell_4;
    Ref<ControllPanel> direction;

    struct Shape {
        int id;
        Ref<engine::Slider> slider;
    };
    std::vector<Shape> shapes_;
};
