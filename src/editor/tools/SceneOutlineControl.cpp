/*
 * Keeps the outline pass switched on for as long as at least one control is enabled, by holding
 * the enabled ones in a shared list.
 */
#include "editor/tools/SceneOutlineControl.h"

#include "avatar/CustomManager.h"

DESCRIBE(SceneOutlineControl, Behaviour)
DESCRIBE(SceneOutlineManager, Object)

void SceneOutlineControl::Enabled() { SceneOutlineManager::Instance()->AddControl(this); }
void SceneOutlineControl::Disabled() { SceneOutlineManager::Instance()->RemoveControl(this); }

void SceneOutlineManager::AddControl(const Ref<SceneOutlineControl>& control) {
    m_ControlList.push_back(control);
    CustomManager::Instance()->SwitchForwardRenderOutline(true);
}

void SceneOutlineManager::RemoveControl(const Ref<SceneOutlineControl>& control) {
    std::erase(m_ControlList, control);
    // With two controls listed, disabling one changes nothing; disabling the second switches the
    // outline off.
    if (m_ControlList.empty())
        CustomManager::Instance()->SwitchForwardRenderOutline(false);
}
