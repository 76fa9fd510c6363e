// PaintLayerManager: more brushes than one, for whoever paints with several.
// Not in use yet: AddLayer, AddDynamicLayer, RemoveLayer, SelectLayer.
#pragma once

#include "core/Singleton.h"
#include "core/events/Watcher.h"

class PaintHitController;

struct PaintLayerEvent {
    static constexpr Event<> UpdateLayer{
        "PaintLayer_Update"}; // there are others, or another is chosen
};

class PaintLayerManager final : public CSingletion<PaintLayerManager> {
    DESCRIBED(PaintLayerManager)
    using Layer = Ref<PaintHitController>;

    Ref<Node> Scene; // where they are put
    const std::vector<Layer>& Layers() const { return layerList; }
    int CurLayerIndex() const; // -1: none is chosen

    Layer AddLayer();
    Layer AddDynamicLayer(); // the one that draws freely; it isn't among the others
    void RemoveLayer();      // the one that is chosen
    void SelectLayer(int index);
    void UnSelectLayer();
    void Clear();

private:
    Layer Make() const;

    std::vector<Layer> layerList;
    Layer curLayer, dynamicLayer;
};
