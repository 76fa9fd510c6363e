// BoxTriggerExtendLiberary: a trigger box as older records keep it.
#pragma once

namespace AnimatorEditor {

class BoxTriggerExtendLiberary final : public Record {
    DESCRIBED(BoxTriggerExtendLiberary)

    Vector3 Position, Scale, LocalPosition, LocalScale, IconPosition;
};

} // namespace AnimatorEditor
