// CustomAlterPic: the older pop-up with an item and two answers. CustomCommonGet is the one that pages show.
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Picture;
}

class CustomAlterPic final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(CustomAlterPic)

    void Sure() { Answer(SureAction); }
    void Cancel() { Answer(CancelAction); }

    Callback<> SureAction, CancelAction;

private:
    void Answer(const Callback<>& answer);

    Ref<engine::Picture> rawImage_icon;
};
