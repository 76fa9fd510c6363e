#include "games/module/MoxGameScene.h"

#include "components/framework/SceneElement.h"

namespace Mox_HL {

DESCRIBE(MoxGameScene, ManagerBase)

void MoxGameScene::Init(const Ref<Node>& gamenode) {
    scenenode = gamenode;
    auto found = gamenode->GetAllBelow<SceneElement>(Inactive::Include);
    elements = {found.begin(), found.end()};
    ManagerBase::Init();
}

} // namespace Mox_HL
