/*
 * Sets up the editor's mesh tool, loads the configured tools and their panels from templates, and
 * matches the panels to the tool's mode. Created fetches the mesh tool before it hooks up
 * ShowPanels, which reads the mode from it. What Created loads is remembered in tools_ and
 * panels_, so that Destroyed can remove it.
 */
#include "editor/modelbuilder/RTCBuilderModelInit.h"

#include "engine/modelling/MeshTool.h"
#include "engine/ui/Rectangle.h"
#include "util/ConstantUtils.h"

DESCRIBE(RTCBuilderModelInit::CustomTool, Record, FIELDS(tool, toolUI))
DESCRIBE(RTCBuilderModelInit, Behaviour, FIELDS(Editor, Panels, m_builderWindow, m_customTools))

void RTCBuilderModelInit::Created() {
    m_meshTool = Editor->GetOrAdd<engine::MeshTool>();
    for (const auto& custom : m_customTools) {
        tools_.push_back(ConstantUtils::LoadResouces<Node>(custom->tool, Editor));
        panels_.push_back(ConstantUtils::LoadResouces<Node>(custom->toolUI, Panels));
    }
    m_meshTool->modeChanged.Add({this, &RTCBuilderModelInit::ShowPanels});
    // No mode change has been reported yet, so this sets the starting state. The argument doesn't
    // matter: ShowPanels asks the tool itself.
    ShowPanels({});
}

void RTCBuilderModelInit::Destroyed() {
    for (const auto& nodes : {tools_, panels_})
        for (const auto& node : nodes)
            Destroy(node);
}

void RTCBuilderModelInit::ShowPanels(engine::MeshMode) {
    for (const auto& panel : panels_)
        if (panel)
            panel->SetActive(m_meshTool->Mode() == engine::MeshMode::Custom);
}

Ref<Node> RTCBuilderModelInit::OpenBuilderWindow() {
    // Loaded at the first call and reused afterwards.
    if (!window_ && !m_builderWindow.empty())
        window_ = ConstantUtils::LoadResouces<Node>(m_builderWindow, Panels);
    if (window_)
        window_->Rectangle().SetAnchors({0.7f, 0}, {1, 1});
    return window_;
}
