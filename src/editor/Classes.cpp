#include "editor/Classes.h"

#include "editor/prompt/PromptForm.h"
#include "editor/prompt/PromptView.h"
#include "editor/textures/textureitem.h"

void RegisterEditorClasses() { engine::RegisterTypes<PromptForm, PromptView, textureitem>(); }
