#include "npc/ai/SceneAiCtr.h"

DESCRIBE(SceneAiCtr, CSingletion<SceneAiCtr>)

void SceneAiCtr::LevelGame() { NotYetBuilt(); }
