/*
 * Keeps the bounds and place of a shown mesh up to date and hands its buffer to the draw list.
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawList.h"

namespace engine {

DESCRIBE(MeshRenderer, Renderer, FIELDS(mesh_))

void MeshRenderer::Follow() {
    const Mesh* mesh = mesh_.Get();
    unsigned place = ThisNode().PlaceVersion();
    ObjectId id = mesh ? mesh->Id() : ObjectId();
    unsigned version = mesh ? mesh->Version() : 0;
    // The mesh's id, its version and the node's place decide together; if none has changed, the
    // bounds still hold.
    if (id == followed_ && place == placeVersion_ && version == meshVersion_)
        return;
    followed_ = id;
    placeVersion_ = place;
    meshVersion_ = version;
    Matrix4 toWorld = ThisNode().ToWorld();
    bounds_ = mesh ? mesh->Bounds().Placed(toWorld) : Box();
    SetPlace(toWorld);
}

// A wrong mesh has no buffer and is left out.
void MeshRenderer::AddTo(DrawList& list) {
    // The mesh may have ended while this stood still.
    const MeshBuffer* buffer = mesh_ ? mesh_->Buffer() : nullptr;
    if (buffer)
        list.Add(*this, *mesh_, *buffer, false);
}

} // namespace engine
