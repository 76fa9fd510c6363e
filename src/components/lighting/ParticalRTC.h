// ParticalRTC: makes an effect of a placed thing movable in the component editor, and writes down where it is.
#pragma once

#include "components/lighting/PTCMoveGameBase.h"

namespace AnimatorEditor {
class PersonList;
}

class ParticalRTC final : public PTCMoveGameBase {
    DESCRIBED(ParticalRTC)

    void Enter(const Shared<AnimatorEditor::PersonList>& effect, const Callback<>& moved = {}) {
        data = effect;
        moved_ = moved;
    }

    void OnMoveGizmoDragEnd() override;
    void OnRotateGizmoDragEnd() override;
    void OnScaleGizmoDragEnd() override;

private:
    Shared<AnimatorEditor::PersonList> data;
    Callback<> moved_; // the record has changed
};
