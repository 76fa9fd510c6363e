// SceneObjListView: the catalogue in the editor of scenes.
#pragma once

#include "editor/catalogue/ObjListView.h"

class SceneObjListView final : public ObjListView {
    DESCRIBED(SceneObjListView)
};
