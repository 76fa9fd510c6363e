/*
 * Holds the current tool, finishes the old one before a new one is made, and casts the ray of a
 * tool that points.
 */
#include "editor/tools/ToolMain.h"

#include "building/BuildObject.h"
#include "editor/tools/ToolObject.h"

DESCRIBE(ToolMain, ManagerBase)

Ref<ToolMain> ToolMain::Instance() {
    if (!*instance)
        Create<Node>("Tools")->Add<ToolMain>();
    return *instance;
}

Ref<ToolObject> ToolMain::GetTool(const Ref<BuildObject>& toolitem) {
    ClearTool();
    toolObject = ThisNode().Add<ToolObject>();
    toolObject->Init(toolitem);
    return toolObject;
}

void ToolMain::ClearTool() {
    if (auto tool = std::exchange(toolObject, nullptr)) {
        // Placing has to come first: clearing the tool makes it forget its thing.
        tool->CreateItem();
        tool->Clear();
    }
}

void ToolMain::ToolClear() {
    if (auto tool = std::exchange(toolObject, nullptr))
        tool->Clear();
}

void ToolMain::OnUpdate() {
    if (toolObject && toolObject->cancheckray)
        toolObject->PlayerBuildRayHit(engine::Physics::Endless);
}
