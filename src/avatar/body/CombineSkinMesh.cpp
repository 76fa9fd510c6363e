#include "avatar/body/CombineSkinMesh.h"

#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/Texture.h"

namespace VantaClient {

DESCRIBE(CombineSkinMesh, Behaviour)

Ref<Node> CombineSkinMesh::GetFace(FaceType) const { return NotYetBuilt(); }
bool CombineSkinMesh::HasClothType(ClothType) const { return NotYetBuilt(); }
void CombineSkinMesh::ChangeFace(FaceType, const Ref<Node>&,
                                 const std::optional<ChangeExtraData>&) {
    NotYetBuilt();
}
void CombineSkinMesh::ChangeCloth(ClothType, const Ref<Node>&, const std::string&, int,
                                  const Callback<Ref<Node>>&) {
    NotYetBuilt();
}
void CombineSkinMesh::ChangeBodyMask(ClothType, const Ref<engine::Texture>&) { NotYetBuilt(); }
void CombineSkinMesh::CheckDefault() { NotYetBuilt(); }
void CombineSkinMesh::ShowSpecialCloth(bool) { NotYetBuilt(); }
void CombineSkinMesh::ResetBodyMask() { NotYetBuilt(); }
Ref<engine::SkinnedMeshRenderer> CombineSkinMesh::CombineMesh() { return NotYetBuilt(); }

} // namespace VantaClient
