/*
 * Finds the levels of detail above a node and the level that lists the node's renderer. The two
 * functions that return the group ask GetLODid first, so being listed in a level counts, not
 * merely standing below the group.
 */
#include "scene/quality/LODExtendedUtility.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DetailLevels.h"
#include "player/CameraController.h"

static LODExtendedUtility::Group NearestAbove(Ref<Node> node) {
    // Begins with the node itself, and gives an empty group when the root is passed.
    for (; node; node = node->Parent())
        if (auto group = node->Get<engine::DetailLevels>())
            return group;
    return {};
}

int LODExtendedUtility::GetLODid(const Ref<Node>& go) {
    auto group = NearestAbove(go);
    auto renderer = go->Get<engine::Renderer>();
    // The first match wins: a renderer listed in levels 1 and 2 gives 1.
    for (int i = 0; renderer && group && i < int(group->levels.size()); ++i)
        if (std::ranges::find(group->levels[i]->renderers, renderer) !=
            group->levels[i]->renderers.end())
            return i;
    return -1;
}

LODExtendedUtility::Group LODExtendedUtility::GetParentLODGroupComponent(const Ref<Node>& go) {
    return GetLODid(go) < 0 ? nullptr : NearestAbove(go);
}
Ref<Node> LODExtendedUtility::GetParentLODGroupObject(const Ref<Node>& go) {
    auto group = GetParentLODGroupComponent(go);
    return group ? &group->ThisNode() : nullptr;
}

int LODExtendedUtility::GetVisibleLOD(const Group& group, const Ref<engine::Camera>& camera) {
    auto seenBy = camera ? camera : CameraController::GetInstance()->GetCamera();
    return group->LevelIn(*seenBy);
}
float LODExtendedUtility::GetRelativeHeight(const Group& group, const Ref<engine::Camera>& camera) {
    return group->HeightIn(*camera);
}
// Three levels give 2, and a group without levels gives -1.
int LODExtendedUtility::GetMaxLOD(const Group& group) { return int(group->levels.size()) - 1; }
