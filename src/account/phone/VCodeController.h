// VCodeController: the code that came to the phone, typed digit by digit into a row of cells. The last
// digit signs in.
#pragma once

namespace engine {
class InputField;
class Label;
} // namespace engine

class VCodeItemController final : public Behaviour {
    DESCRIBED(VCodeItemController)

    void SetSelect(bool isSelected); // the next digit comes here
    void SetNumber(const std::string& number);

private:
    Ref<Node> Curse; // the caret
    Ref<engine::Label> Val;
};

class VCodeController final : public Behaviour {
    DESCRIBED(VCodeController)

    void Init(); // empties it for another code, and takes the focus
    const std::string& GetCode() const { return temp; }

protected:
    void Created() override;

private:
    void OnInputValueChanged(const std::string& text);

    Ref<engine::InputField> InputField; // lies unseen over the cells; takes as many digits
    List<Ref<VCodeItemController>> ItemList;
    std::string temp;
};
