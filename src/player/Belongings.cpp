/*
 * Makes a held or placed thing harmless to its surroundings: its solid colliders go, and it is
 * switched off if one of its meshes is too large.
 */
#include "player/Belongings.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/physics/Collider.h"

void Belongings::Keep(const Ref<Node>& thing, float longest) {
    for (const auto& collider : thing->GetAllBelow<engine::Collider>(Inactive::Include))
        if (!collider->IsTrigger())
            DestroyNow(collider);
    // The diagonal of the bounds counts: 4 by 4 by 4 metres is about 6.9 and too large for the
    // default of 5. Renderers of other kinds aren't measured.
    for (const auto& part : thing->GetAllBelow<engine::Renderer>(Inactive::Include))
        if ((part.As<engine::MeshRenderer>() || part.As<engine::SkinnedMeshRenderer>()) &&
            !(part->Bounds().Size().Length() <= longest)) {
            // Negating "<=" also catches a size that isn't a number.
            Log::Warning("somebody has a " + thing->Name() + " that is too large");
            return thing->SetActive(false);
        }
}
