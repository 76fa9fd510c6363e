/*
 * Copies a node below a switched-off parent, removes the behaviours that Shows doesn't name, and
 * only then puts the copy beside the original and switches it on.
 */
#include "npc/timeline/FigureCopy.h"

#include "avatar/body/CustomRoleController.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SpringBones.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/Light.h"
#include "engine/draw/Renderer.h"

// The list of what stays: a behaviour of another class is dropped from copies until it is added
// here. Derived classes pass, too.
static bool Shows(const Behaviour& part) {
    return dynamic_cast<const engine::Renderer*>(&part) ||
           dynamic_cast<const engine::Animator*>(&part) ||
           dynamic_cast<const engine::SpringBones*>(&part) ||
           dynamic_cast<const engine::DetailLevels*>(&part) ||
           dynamic_cast<const engine::Light*>(&part) ||
           dynamic_cast<const VantaClient::CustomRoleController*>(&part);
}

Ref<Node> CopyFigure(const Node& original) {
    auto wings = Create<Node>("wings"); // switched off, so that parts removed below never begin
    wings->SetActive(false);
    auto copy = original.Copy(wings, Keep::WorldPlace);
    for (const auto& part : copy->GetAllBelow<Behaviour>(Inactive::Include))
        if (!Shows(*part))
            DestroyNow(part);
    // The copy has to leave before its parent is destroyed, or it would go with it.
    copy->SetParent(original.Parent(), Keep::WorldPlace);
    copy->SetActive(true);
    DestroyNow(wings);
    return copy;
}
