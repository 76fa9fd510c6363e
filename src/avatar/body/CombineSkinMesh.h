// CombineSkinMesh: the wardrobe of an avatar: which garment fills which slot, which slots exclude each
// other, and what shows while one is empty. It stands on the avatar's template.
// Not in use yet: ResetBodyMask.
#pragma once

#include "avatar/body/Slots.h"
#include "core/events/Watcher.h"

namespace engine {
class Material;
class Model;
class SkinnedMeshRenderer;
class SpringCollider;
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

    // Of the user's own avatar: the slot, and the elements before and after; "" for none.
    static constexpr Event<ClothType, std::string, std::string> ChangeClothEvent{"ChangeCloth"};

    // Garments arrive in any order. Who asks for one calls Expect, and puts it on only if nothing that
    // excludes it was asked for since; or says that it can't be had.
    int Expect(ClothType type, const std::string& model, const std::string& elementid);
    bool IsExpected(ClothType type, int number) const;
    void GiveUp(ClothType type, int number);
    struct Garment {
        std::string model, element;
    };
    Map<ClothType, Garment> Wanted() const; // what it wears once all that was asked for is there
    bool IsAwaiting() const;                // some of that is still on its way
    // For several that come later together: whether their slots were meant for something else since.
    int Asked() const { return asked_; }
    bool IsTakenSince(ClothType type, int asked) const;
    // What a garment takes the place of, beside what was in its slot.
    static std::vector<ClothType> Excluded(ClothType type);

    Ref<Node> GetFace(FaceType type) const;
    bool HasClothType(ClothType type) const;
    void ChangeFace(FaceType type, const Ref<Node>& part, // none takes off what is there
                    const std::optional<ChangeExtraData>& extraData = {});
    // None takes off what is there.
    void ChangeCloth(ClothType type, const Ref<Node>& garment, const std::string& elementid,
                     const Callback<Ref<Node>>& cb = {});
    void ChangeBodyMask(ClothType type, const Ref<engine::Texture>& mask);
    void CheckDefault();
    float SoleThickness() const; // of its shoes, below where those of a plain one end
    float HatHeight() const { return hatHeight_; } // above the head's top; 0 without a hat
    void BareEars(bool isBare);                    // while they are shaped, nothing lies over them
    void ShowHair(bool isPlain);      // some brings a plain variant for crowds, its second mesh
    void ShowSpecialCloth(bool show); // the whole model that stands for the avatar
    void ResetBodyMask();

    void Bind(const Ref<Node>& part) const;  // its meshes move with the avatar's bones
    void Adopt(const Ref<Node>& part) const; // it is drawn and lit like the avatar

    // For crowds: the parts below `holder` as one mesh that follows the avatar's bones. Avatars of one kind
    // share it.
    Ref<engine::SkinnedMeshRenderer> CombineSkinnedMeshRender(const Ref<Node>& holder, int gender,
                                                              int lodlevel);
    // Its parts for 1, or for 2, which is further away; none without one.
    Ref<Node> FarBody(int lodlevel);
    // One mesh in place of all that is worn.
    Ref<engine::SkinnedMeshRenderer> CombineMesh();

    List<Ref<engine::SkinnedMeshRenderer>> Feet() const; // both variants, if the body has any
    List<Ref<engine::SkinnedMeshRenderer>> Bare() const; // the body and its own head
    List<Ref<Node>> Worn() const; // clothes and hair, and what shows in their place

    Map<std::string, Ref<Node>> childTransforms; // the avatar's own nodes by their names
    Map<ClothType, Ref<Node>> EquipClothDic;
    Map<ClothType, std::string> EquipClothIdDic;
    Map<FaceType, Ref<Node>> EquipFaceDic;

protected:
    void Created() override;

private:
    bool IsOwn() const;                              // the user's, in a room or the editor
    Ref<Node> FindBone(const Ref<Node>& bone) const; // the avatar's, for that of a garment
    void TakeOff(ClothType type);
    void Wear(ClothType type, const Ref<Node>& garment, const std::string& elementid);
    void FitHair();
    void ShowHead();
    void EquipWazi();
    List<Ref<engine::Material>> Skin() const;
    Ref<engine::SkinnedMeshRenderer> Merge(const List<Ref<engine::SkinnedMeshRenderer>>& parts,
                                           Node& holder, const std::string& cacheKey);

    Ref<engine::SkinnedMeshRenderer> Body;
    List<Ref<engine::Model>> far; // the bare body for a distance
    List<Ref<Node>> FaceList;     // the avatar's own head
    Ref<Node> hairRoot;
    List<Ref<engine::SpringCollider>> boneColliders;
    Ref<Node> defaultToufa, defaultShangyi, defaultXiazhuang, defaultXiezi;
    Ref<Node> defaultFoot1, defaultFoot2; // the second in flat shoes
    struct Order {
        int number = 0;
        Garment garment; // without a model once it is there
    };
    Map<ClothType, Order> expected_; // the last garment that was asked for
    int asked_ = 0;
    float hatHeight_ = 0;
    bool hasBareEars_ = false;
};

} // namespace VantaClient
