/*
 * Swaps the avatar's own parts for a plain figure and back. Showing it hides the bodies and builds
 * the figure unless one stands there; hiding it undoes both and then calls loadCompleteCb.
 */
#include "avatar/PreloadRoleModel.h"

#include "avatar/body/CombineSkinMesh.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/models/Model.h"

DESCRIBE(PreloadRoleModel, Behaviour, FIELDS(hideBodies, preloadModel))

void PreloadRoleModel::ShowPreloadRole(bool isShow) {
    ShowBodies(!isShow);
    if (!isShow) {
        Destroy(figure);
        // Cleared so that the next showing builds a figure again.
        figure = nullptr;
    } else if (preloadModel && !figure) {
        figure = preloadModel->Build(&ThisNode());
        Get<VantaClient::CombineSkinMesh>()->Bind(figure);
        Get<VantaClient::CombineSkinMesh>()->Adopt(figure);
    }
    isWearing = isShow;
    if (!isShow)
        loadCompleteCb();
}

void PreloadRoleModel::ShowBodies(bool isShow) {
    for (const auto& body : hideBodies)
        if (auto renderer = body ? body->Get<engine::SkinnedMeshRenderer>() : nullptr)
            renderer->SetEnabled(isShow);
}
