// TextSizeChange: a text whose node is as wide, or as high, as the text. Templates may give it one.
// Not in use yet: SetData_Height.
#pragma once

namespace engine {
class Label;
}

class TextSizeChange final : public Behaviour {
    DESCRIBED(TextSizeChange)

    void SetData_Width(const std::string& text);
    void SetData_Height(const std::string& text);

protected:
    void Created() override;

private:
    Ref<engine::Label> text;
    std::string textData;
};
