// CommonMarkedWords: a toast with a tick or a cross.
//
//   CommonMarkedWords::Show(true, "购买成功");
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class CommonMarkedWords final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(CommonMarkedWords)

    // `content` shows as it is. `timing` in seconds, from the last one on.
    static void Show(bool isSuccess, const std::string& content,
                     Colour planColor = {0, 0, 0, 0.86f}, float timing = 0.6f);

private:
    Routine Stay(float timing);

    Ref<Node> SureImage, ErrorImage;
    Ref<engine::Label> contentText;
    Ref<engine::Picture> ThisBg;
};
