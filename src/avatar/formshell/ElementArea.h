// ElementArea: what there is of one kind for the avatar behind a form: things to put on, the user's own suits, or what can
// be shaped. What is tapped goes onto the avatar.
//
//   area->Show(kind, false);
#pragma once

class CharacterCreateElementListPanel;
class CharacterElementListPanel;
class ElementListData;
class ElementTypeListData;
class ShapePanel;

namespace VantaClient {

class CommonList;

class ElementArea final : public Behaviour {
    DESCRIBED(ElementArea)
    using Element = Shared<ElementListData>;
    using Kind = Shared<ElementTypeListData>;

    // What UICharacterModel offers: after clothes, also the user's suits.
    static List<Kind> KindsOf(const Any& offered);

    void Show(const Kind& kind, bool isShaped);
    void Clear();
    void Again(); // what was refused

protected:
    void Created() override;

private:
    void Update(const Any& list);
    void ShowRefused(const Any& again);
    void ShowThirds(const Kind& kind);
    void MarkWorn();
    void Choose(const Element& element, const bool& isOn);
    void ChooseSuit(const Element& suit, const bool& isOn);

    Ref<CharacterElementListPanel> Things;
    Ref<CharacterCreateElementListPanel> Suits;
    Ref<ShapePanel> Shapes;
    Ref<CommonList> Thirds;
    Ref<Node> Failed;
    Kind kind_;
    Callback<> again_;
};

} // namespace VantaClient
