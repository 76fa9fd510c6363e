// WriteCharMono: the input on the page for the text of a board. What may not be shown to others stays with its
// writer, who is told so.
#pragma once

#include "components/boards/BoardPage.h"

namespace engine {
class InputField;
} // namespace engine

class WriteCharMono final : public BoardPage {
    DESCRIBED(WriteCharMono)
    WriteCharMono() : BoardPage(GameCustomEvent::WriteCharView_Close, "不保留刚写的内容吗？") {}

    void SetData(const std::string& text, float fontSize, const Callback<std::string>& callback);

    void ClearContent();
    void Issue(); // everybody shall read it
    void OnClose() { Cancel(); }
    void OnTyped();

protected:
    bool IsTouched() const override;

private:
    Ref<engine::InputField> m_content_input;
    std::string before_;
    Callback<std::string> callback;
};
