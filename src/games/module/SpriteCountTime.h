// SpriteCountTime: time that is left, as "01:15". It turns red when the last half minute begins.
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class Label;
}

class SpriteCountTime final : public MoxForm {
    DESCRIBED(SpriteCountTime)

    void OpenForm() override; // white again
    void UpdataTime(int seconds);
    bool runtime() const { return curtime > 0; }

private:
    Ref<engine::Label> timetext; // from the template
    int curtime = 0;
};
