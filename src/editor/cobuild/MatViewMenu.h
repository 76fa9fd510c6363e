// MatViewMenu: what developers' panels know of painting a scene. The page itself is CommonBuildSceneView.
#pragma once

#include "core/Singleton.h"

namespace AnimatorEditor {

class MatViewMenu final : public SingleClass<MatViewMenu> {
    DESCRIBED(MatViewMenu)

    void Group_Show(); // leads to a scene that may be painted
    void Group_Hide();

    // While it shows.
    void CheckHeve(int id);
    void SetCanvasDown(bool ishow);
    void SaveCheck();
    void PostPicture();
};

} // namespace AnimatorEditor
