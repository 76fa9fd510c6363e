// SceneOutlineControl: while one of these is active, the camera for people draws its pass "outline".
#pragma once

#include "core/Singleton.h"

class SceneOutlineControl final : public Behaviour {
    DESCRIBED(SceneOutlineControl)

protected:
    void Enabled() override;
    void Disabled() override;
};

class SceneOutlineManager final : public AnimatorEditor::SingleClass<SceneOutlineManager> {
    DESCRIBED(SceneOutlineManager)

    void AddControl(const Ref<SceneOutlineControl>& control);
    void RemoveControl(const Ref<SceneOutlineControl>& control);

private:
    List<Ref<SceneOutlineControl>> m_ControlList; // the active ones
};
