#include "editor/Classes.h"

#include "core/events/MessageTypes.h"
#include "editor/DecorationController.h"
#include "editor/DecorationManager.h"
#include "editor/LookDownCamera.h"
#include "editor/ThridPlayerCameraController.h"
#include "editor/modelbuilder/ModelPointData.h"
#include "editor/textures/textureitem.h"

void RegisterEditorClasses() {
    engine::RegisterTypes<DecorationController, DecorationManager, textureitem>();
    Watcher::On(MessageTypes::SceneQuit, {&AnimatorEditor::ModelPointData::Clear});
}
