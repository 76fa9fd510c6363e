/*
 * Swaps the mesh and materials of one part for those of another, in place. The overload that takes
 * a name looks the part up in the source and passes it to the other.
 */
#include "avatar/body/AvatarTool.h"

#include "avatar/body/CombineMesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"

void AvatarTool::ChangeAvatar(const Ref<Node>& target, const Ref<Node>& targetPart,
                              const std::string& partName, const Ref<Node>& source) {
    // The source may itself be the part. Hidden nodes below it don't count.
    auto part = source->Name() == partName ? source : source->FindDeep(partName, Inactive::Skip);
    if (part)
        ChangeAvatar(target, targetPart, part);
}

void AvatarTool::ChangeAvatar(const Ref<Node>& target, const Ref<Node>& targetPart,
                              const Ref<Node>& sourcePart) {
    using engine::MeshRenderer, engine::SkinnedMeshRenderer;
    auto skin = targetPart->Get<SkinnedMeshRenderer>();
    auto newSkin = sourcePart->Get<SkinnedMeshRenderer>();
    if (skin && newSkin) {
        skin->SetMesh(newSkin->GetMesh());
        // The new mesh has to follow the target's skeleton; with the source's bones it would move
        // with the other model.
        skin->SetBones(CombineMesh::BonesFor(target, *newSkin));
        return skin->SetMaterials(newSkin->Materials());
    }
    auto shape = targetPart->Get<MeshRenderer>(), newShape = sourcePart->Get<MeshRenderer>();
    if (!shape || !newShape)
        return;
    shape->SetMesh(newShape->GetMesh());
    shape->SetMaterials(newShape->Materials());
}
