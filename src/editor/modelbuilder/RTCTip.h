// RTCTip: a message over the model builder, for some seconds.
//
//   RTCTip::Show(1.2f, "物体不相交");
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Label;
}

class RTCTip final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(RTCTip)
    static inline PerWorld<Ref<RTCTip>> Instance;

    // The text is translated. A new message takes the place of the one that shows, whose callback is never called.
    static void Show(float seconds, const std::string& text, const Callback<>& callback = {});

    void Created() override;
    void Group_Show(const std::vector<Any>& seconds) override;

private:
    void OnTime();

    Ref<engine::Label> textPro;
    Callback<> callBack;
    Routine hiding_;
};
