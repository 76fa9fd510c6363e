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
    void SetWrong(bool isWrong);

private:
    Ref<Node> Curse; // the caret
    Ref<Node> Wrong; // a red outline
    Ref<engine::Label> Val;
};

class VCodeController final : public Behaviour {
    DESCRIBED(VCodeController)

    void Init();                               // empties it for another code, and takes the focus
    void SetWrong(const std::string& message); // until the next digit
    const std::string& GetCode() const { return temp; }

protected:
    void Created() override;

private:
    void OnInputValueChanged(const std::string& text);

    Ref<engine::InputField> InputField; // lies unseen over the cells; takes as many digits
    Ref<engine::Label> Message;         // what was wrong
    List<Ref<VCodeItemController>> ItemList;
    std::string temp;
};
