// ICONSpritPosition: the icon of a trigger box while it is dragged about in the editor.
#pragma once

#include "components/framework/BoxTriggerExtend.h"

class ScreenUIIconSet;

class ICONSpritPosition final : public PTCMoveGameBase {
    DESCRIBED(ICONSpritPosition)

    Ref<BoxTriggerExtend> boxTriggerExtend;
    Ref<ScreenUIIconSet> screenUIIconSet;

    void Enter(const Ref<BoxTriggerExtend>& box);
    void Exit() override;

protected:
    void PerFrame() override;
};
