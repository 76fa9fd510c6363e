/*
 * Writes tweak to the material every frame, so a changed value shows at once.
 */
#include "devtools/ChangeParameter.h"

#include "engine/draw/Renderer.h"

DESCRIBE(ChangeParameter, Behaviour, FIELDS(tweak))

void ChangeParameter::PerFrame() {
    Get<engine::Renderer>()->OwnMaterial()->SetFloat("_Final_Illumination_Power", tweak);
}
