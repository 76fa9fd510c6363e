/*
 * Dresses a figure by making garments move with its skeleton. WearCloth loads each garment, hangs
 * it on the body and calls Bind, which swaps the garment's bones for the body's bones of the same
 * names. StartCombine does the binding alone, for a garment that is set as a field.
 */
#include "avatar/body/CombineMesh.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/CustomManager.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "proto/records/UserClothElementData.h"
#include "util/GameTool.h"

DESCRIBE(CombineMesh, Behaviour, FIELDS(cloth))

using engine::SkinnedMeshRenderer;
using VantaClient::ResourceUtility;

void CombineMesh::StartCombine() {
    if (cloth)
        Bind(&ThisNode(), cloth);
}

// The figure's own bones come before those that its garments brought along. What it lacks goes with the bone above.
std::vector<Ref<Node>> CombineMesh::BonesFor(const Ref<Node>& body,
                                             const SkinnedMeshRenderer& mesh) {
    std::vector<Ref<Node>> bones;
    for (Ref<Node> bone : mesh.Bones()) {
        Ref<Node> own;
        for (; bone && !own; bone = bone->Parent())
            own = body->FindDeep(bone->Name());
        // Pushed even when no bone up to the root matched: a mesh refers to its bones by index, so
        // leaving one out would shift those after it.
        bones.push_back(own);
    }
    return bones;
}

void CombineMesh::Bind(const Ref<Node>& body, const Ref<Node>& garment) {
    garment->SetActive(true);
    GameTool::SetLayer(engine::Layers::Number("player"), garment);
    auto mesh = garment->GetBelow<SkinnedMeshRenderer>(Inactive::Include);
    if (!mesh)
        return;
    mesh->SetBones(BonesFor(body, *mesh));
    mesh->SetCastsShadows(false);
}

void CombineMesh::WearCloth(const Ref<Node>& body, const Garments& userCloths) {
    // Each garment loads on its own, so one that fails is logged and the others are still worn.
    for (const auto& piece : userCloths)
        LoadCloth(piece->model_prefab, piece->model_mapping, piece->model_mapping_json,
                  [=](const Ref<Node>& garment) {
                      if (!garment)
                          return Log::Warning("WearCloth fail:" + std::string(piece->model_name));
                      // The body may be gone by the time the garment arrives, and nobody else
                      // would own it.
                      if (!body)
                          return Destroy(garment);
                      garment->SetParent(body);
                      garment->SetLocalPosition({});
                      garment->SetLocalRotation({});
                      Bind(body, garment);
                  });
}

void CombineMesh::LoadCloth(const std::string& clothname, const std::string& extratex,
                            const std::string& paint_json,
                            const Callback<Ref<Node>>& loadComplete) {
    ResourceUtility::GetCloth(clothname, [=](const std::string&, const Ref<Node>& garment) {
        if (garment) {
            garment->SetName(clothname);
            CustomManager::ChangeClothTex(garment, extratex, paint_json, {});
        }
        // Runs after a failed load too, with an empty garment, so the receiver has to check.
        loadComplete(garment);
    });
}
