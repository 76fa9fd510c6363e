// CombineSkinMesh: the wardrobe of an avatar: which garment fills which slot, which slots exclude each
// other, and what shows while one is empty.
#pragma once

#include "avatar/body/Slots.h"
#include "core/events/Watcher.h"

namespace engine {
class SkinnedMeshRenderer;
class Texture;
} // namespace engine

namespace VantaClient {

// Where a hair's model sits; without a root it is bound to the skeleton.
struct ChangeExtraData {
    bool hasRoot = false;
    Vector3 localPos, localRot;
};

class CombineSkinMesh final : public Behaviour {
    DESCRIBED(CombineSkinMesh)

    // The slot, and the elements before and after; "" for none.
    static constexpr Event<ClothType, std::string, std::string> ChangeClothEvent{"ChangeCloth"};

    Ref<Node> GetFace(FaceType type) const;
    bool HasClothType(ClothType type) const;
    void ChangeFace(FaceType type, const Ref<Node>& part,
                    const std::optional<ChangeExtraData>& extraData);
    // None takes off what is there.
    void ChangeCloth(ClothType type, const Ref<Node>& garment, const std::string& elementid,
                     int third_id, const Callback<Ref<Node>>& cb);
    void ChangeBodyMask(ClothType type, const Ref<engine::Texture>& mask);
    void CheckDefault();
    void ShowSpecialCloth(bool show);
    void ResetBodyMask();
    Ref<engine::SkinnedMeshRenderer> CombineMesh();

    Map<std::string, Ref<Node>> childTransforms; // the avatar's nodes by their names
    Map<ClothType, Ref<Node>> EquipClothDic;
    Map<ClothType, std::string> EquipClothIdDic;
    Map<FaceType, Ref<Node>> EquipFaceDic;
};

} // namespace VantaClient
