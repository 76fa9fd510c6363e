// ScreenSaveData: where one operates a screen, as older scenes keep it.
#pragma once

#include "components/framework/BoxTriggerExtendLiberary.h"

namespace AnimatorEditor {

class ScreenSaveData final : public Record {
    DESCRIBED(ScreenSaveData)

    Shared<BoxTriggerExtendLiberary> boxTriggerExtend;
};

} // namespace AnimatorEditor
