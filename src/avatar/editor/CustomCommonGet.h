// CustomCommonGet: shows an item that the user can have, with two answers. There is one; whoever asks next
// takes it over.
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class CustomCommonGet final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(CustomCommonGet)

    static void Set(const std::string& title, const std::string& thingName, const std::string& icon,
                    const Callback<>& act, const Callback<>& failact, const std::string& desc,
                    const std::string& sureText, const std::string& cancelText);

    void Sure();
    void Cancel();
    void Leave(); // without an answer

    void Created() override;

private:
    void Answer(const Callback<>& answer);

    Ref<engine::Button> btn_pic;
    Ref<engine::Picture> rawImage_icon;
    Ref<engine::Label> title, description, text_sure, text_cancel;
    Callback<> SureAction, CancelAction;
};
