#include "avatar/PreloadRoleModel.h"

#include "engine/draw/SkinnedMeshRenderer.h"

DESCRIBE(PreloadRoleModel, Behaviour, FIELDS(hideBodies, preloadModel))

void PreloadRoleModel::ShowPreloadRole(bool isShow) {
    ShowBodies(!isShow);
    if (preloadModel)
        preloadModel->SetActive(isShow);
    isWearing = isShow;
    if (!isShow)
        loadCompleteCb();
}

void PreloadRoleModel::ShowBodies(bool isShow) {
    for (const auto& body : hideBodies)
        if (auto renderer = body ? body->Get<engine::SkinnedMeshRenderer>() : nullptr)
            renderer->SetEnabled(isShow);
}
