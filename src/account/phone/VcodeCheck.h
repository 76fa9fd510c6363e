// VcodeCheck: a code with an input field for each digit; the focus goes on by itself.
#pragma once

namespace engine {
class InputField;
}
class VcodeCheck;

class VcodeInput final : public Behaviour {
    DESCRIBED(VcodeInput)

    Ref<VcodeInput> BeforeInput, NextInput;

    void Init(); // empty, and waiting for its turn
    void CanInput();
    void CancelInput();
    void ToNext();
    void ToBefore();
    std::string Input() const;

protected:
    void Created() override;

private:
    Ref<engine::InputField> mInput;
};

class VcodeCheck final : public Behaviour {
    DESCRIBED(VcodeCheck)

    void Init();
    std::string GetCode() const;

protected:
    void FirstRun() override;

private:
    std::vector<Ref<VcodeInput>> VcodeInputList;
};
