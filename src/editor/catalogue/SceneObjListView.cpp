/*
 * Registers SceneObjListView as an ObjListView that adds nothing of its own.
 */
#include "editor/catalogue/SceneObjListView.h"

DESCRIBE(SceneObjListView, ObjListView)
