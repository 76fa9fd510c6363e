#include "editor/Classes.h"

#include "editor/prompt/PromptForm.h"
#include "editor/prompt/PromptView.h"

void RegisterEditorClasses() { engine::RegisterTypes<PromptForm, PromptView>(); }
