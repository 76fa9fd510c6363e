/*
 * Plays one clip id on every listed node that has it and calls back once. All players' finished
 * events reach the same handler, and the first to name a waiting id uses up the callback stored
 * under it.
 */
#include "avatar/create/stage/SceneRoleTweenGroup.h"

#include "engine/scene/ClipPlayer.h"

DESCRIBE(SceneRoleTweenGroup, Behaviour, FIELDS(things))

void SceneRoleTweenGroup::Created() {
    for (const auto& thing : things)
        thing->Get<engine::ClipPlayer>()->finished.Add(
            {this, &SceneRoleTweenGroup::EventOnCompent});
}

void SceneRoleTweenGroup::Play(const std::string& id, const Callback<>& callback) {
    callbacks_[id] = callback;
    for (const auto& thing : things) {
        auto player = thing->Get<engine::ClipPlayer>();
        if (player->HasClip(id))
            player->Play(id);
    }
}

void SceneRoleTweenGroup::EventOnCompent(const std::string& id) {
    if (const auto* callback = callbacks_.Get(id)) {
        auto call = *callback;
        // Erased before the call, so a callback that plays the same id again keeps its new entry.
        callbacks_.erase(id);
        call();
    }
}
