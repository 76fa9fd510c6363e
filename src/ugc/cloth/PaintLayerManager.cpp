/*
 * Keeps a list of brushes of which one at most is chosen, and tells the watchers of
 * PaintLayerEvent when a brush is added, removed or chosen. The brush for free drawing is held
 * apart from the list.
 */
#include "ugc/cloth/PaintLayerManager.h"

#include "ugc/cloth/PaintHitController.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(PaintLayerManager, CSingletion<PaintLayerManager>)

int PaintLayerManager::CurLayerIndex() const {
    auto found = std::ranges::find(layerList, curLayer);
    return !curLayer || found == layerList.end() ? -1 : int(found - layerList.begin());
}

PaintLayerManager::Layer PaintLayerManager::Make() const {
    return ConstantUtils::LoadResouces<PaintHitController>("Preview/EditClothPaint", Scene);
}

PaintLayerManager::Layer PaintLayerManager::AddLayer() {
    curLayer = Make();
    layerList.push_back(curLayer);
    Watcher::Dispatch(PaintLayerEvent::UpdateLayer);
    return curLayer;
}

PaintLayerManager::Layer PaintLayerManager::AddDynamicLayer() {
    // Made at the first call and handed out again afterwards, without an event.
    if (!dynamicLayer)
        dynamicLayer = Make();
    return dynamicLayer;
}

void PaintLayerManager::RemoveLayer() {
    if (curLayer) {
        // It leaves the list before its node is destroyed, so Layers() doesn't keep it.
        std::erase(layerList, curLayer);
        Destroy(&curLayer->ThisNode());
    }
    UnSelectLayer();
}

void PaintLayerManager::SelectLayer(int index) {
    // Choosing the same brush again sends no event. Any other index must be in the list, or at()
    // throws.
    if (index == CurLayerIndex())
        return;
    curLayer = layerList.at(index);
    Watcher::Dispatch(PaintLayerEvent::UpdateLayer);
}

void PaintLayerManager::UnSelectLayer() {
    curLayer = nullptr;
    Watcher::Dispatch(PaintLayerEvent::UpdateLayer);
}

void PaintLayerManager::Clear() {
    layerList.clear();
    curLayer = nullptr;
}
