// MoxGameScene: the scene in which a game runs, with all that is placed there.
//
//   ThisNode().Add<MoxGameScene>()->Init(scenenode);
#pragma once

#include "core/module/ManagerBase.h"

class SceneElement;

namespace Mox_HL {

class MoxGameScene : public ManagerBase {
    DESCRIBED(MoxGameScene)

    void Init(const Ref<Node>& gamenode);
    const Ref<Node>& mainnode() const { return scenenode; }
    const List<Ref<SceneElement>>& GetElements() const {
        return elements;
    } // what is switched off, too

private:
    Ref<Node> scenenode;
    List<Ref<SceneElement>> elements;
};

} // namespace Mox_HL
