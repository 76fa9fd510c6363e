// SidePanel: the base of panels that slide in from the left side of an editor.
#pragma once

#include "core/module/MoxForm.h"
#include "engine/scene/Tween.h"

class SidePanel : public MoxForm {
    DESCRIBED(SidePanel)

    void OpenForm() override;

protected:
    void SlideOut(); // and is hidden then
    void StopSliding() { slide_.Kill(); }

private:
    void SlideTo(float x, const Callback<>& done);
    engine::Tween slide_;
};
