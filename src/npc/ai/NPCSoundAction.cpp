/*
 * On start, looks up the music bound to the element `guid` and loads it for the task's owner; an
 * empty guid is logged, a missing or empty binding passes silently.
 */
#include "npc/ai/NPCSoundAction.h"

#include "components/music/MusicController.h"
#include "editor/components/ModelPointData.h"

DESCRIBE(NPCSoundAction, engine::Task, FIELDS(guid))

void NPCSoundAction::PlaySound() {
    if (guid.empty())
        return Log::Info("a sound of the scene's people names no element");
    const auto* bound = AnimatorEditor::ModelPointData::MusicSet->Get(guid);
    if (bound && *bound && !(*bound)->BinderMusic.empty())
        AnimatorEditor::MusicController::LoadAudio(guid, owner, (*bound)->BinderMusic, true, 0);
}
