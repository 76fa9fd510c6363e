// UIChatInput: where one writes into a private chat, with emoji, what one says often, photos and films.
#pragma once

class UIChatShow;
namespace engine {
class Button;
class InputField;
} // namespace engine

class UIChatInput final : public Behaviour {
    DESCRIBED(UIChatInput)

    void InitChatInput(const Ref<UIChatShow>& chat, const std::string& userId);
    void Btn_FaSongFun(); // sends what stands there
    void Btn_BiaoQingFun();
    void ClosePanel() { isOpen_ = false; }
    void Btn_PaiZhaoFun();
    float Height() const; // of the bar, with what is open below it

protected:
    void Created() override;
    void LateFrame() override;

private:
    void FillPanel();

    Ref<UIChatShow> chat_;
    std::string userId_;
    Ref<engine::InputField> Field;
    Ref<Node> Bar, Panel, phrase, emoji;
    bool isOpen_ = false; // the panel
    bool covers_ = false; // the panel or the keyboard is there
    float below_ = 0;     // how high that stands, while it slides too
    bool saysMore_ = false;
};
