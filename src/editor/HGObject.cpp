/*
 * Hides an object by switching off its renderers; its node stays active.
 */
#include "editor/HGObject.h"

#include "engine/draw/Renderer.h"

DESCRIBE(HGObject, Behaviour)

void HGObject::HideModel(bool hide) {
    hide_ = hide;
    for (const auto& renderer : ThisNode().GetAllBelow<engine::Renderer>())
        renderer->SetEnabled(!hide);
}
