// UniversalHnit: the toast: a short text that comes, stays for a while and goes. A new one takes the
// place of the one that shows; while another kind of message does, it waits.
//
//   Toast("保存成功"); // translated
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Label;
}
class MessagePlate;

class UniversalHnit final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(UniversalHnit)

    // Translated. The layer is one of UILayer.
    static void Show(float time, const std::string& description,
                     const std::string& layerName = "System");
    static void Hide();

    void Created() override;
    void Disabled() override;

private:
    Routine IEShow(float time);

    static inline Ref<UniversalHnit> Instance;
    Ref<engine::Label> textPro;
    Ref<MessagePlate> plate;
};

inline void Toast(const std::string& text, float seconds = 2) {
    UniversalHnit::Show(seconds, text);
}
