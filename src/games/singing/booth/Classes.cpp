/*
 * Registers the booth's components with the engine and hooks DJMeshUIMono into the placing of
 * scene elements, where it picks out booths itself.
 */
#include "games/Classes.h"

#include "components/framework/SceneElement.h"
#include "games/singing/booth/DJDisk.h"
#include "games/singing/booth/DJFuncMono.h"
#include "games/singing/booth/DJMeshUIMono.h"
#include "games/singing/booth/DJPads.h"

void GameClasses::DJBooth() {
    engine::RegisterTypes<DJDisk, DJFuncMono, DJMeshUIMono, DJPads, PreviewItem>();
    SceneElement::WhenPlaced(&DJMeshUIMono::OnPlaced);
}
