#include "editor/Classes.h"

#include "core/events/MessageTypes.h"
#include "editor/DecorationController.h"
#include "editor/DecorationManager.h"
#include "editor/modelbuilder/ModelPointData.h"
#include "editor/prompt/PromptForm.h"
#include "editor/prompt/PromptView.h"
#include "editor/textures/textureitem.h"

void RegisterEditorClasses() {
    engine::RegisterTypes<DecorationController, DecorationManager, PromptForm, PromptView,
                          textureitem>();
    Watcher::On(MessageTypes::SceneQuit, {&AnimatorEditor::ModelPointData::Clear});
}
