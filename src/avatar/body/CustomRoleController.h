// CustomRoleController: the body of an avatar: its shapes, colours, pictures, hair and head, and where its
// shoulders and the top of its head are. It stands on the avatar's template.
#pragma once

#include "avatar/body/Slots.h"

namespace engine {
class Animator;
class Material;
class SkinnedMeshRenderer;
class SpringBones;
class Texture;
} // namespace engine
class EyeController;

namespace VantaClient {

class CombineSkinMesh;
class CustomRoleCreater;
class RoleCustomData;
class UserFaceData;
struct FaceChange;

class CustomRoleController final : public Behaviour {
    DESCRIBED(CustomRoleController)

    // -- Shapes ----------------------------------------------------------------------------------------------
    // 0 to 100. `istemple`: for a moment, as in an expression; it isn't kept.
    void SetBlendShape(const std::string& name, float value, bool istemple);
    float GetBlendShapeValue(const std::string& name) const;
    const Map<std::string, float>& blendValues() const { return blendValueDic; }
    List<Ref<engine::SkinnedMeshRenderer>> FaceMeshes() const; // all that such shapes change
    void SetBoneScale(const std::string& name, Vector3 value);
    void SetBonePos(const std::string& name, Vector3 value);
    void SetBoneRot(const std::string& name, Vector3 value);
    void ChangeBody(const Shared<UserFaceData>& data);
    void UpdatePos(); // puts the feet on the ground; each frame does it while this is enabled
    // What `change` does to legs and soles lifts the avatar by as much, also in the middle of a jump.
    void KeepFeet(const std::function<void()>& change);
    void FitShoes(); // thick soles lift as well
    // Long legs and thick soles lift a body in its avatar, but not on a seat. From now on it rests as `how` says; the caller
    // moves it to the place that this gives.
    enum class Rests { OnFeet, OnSeat };
    static Vector3 Settle(Rests how, const Node& body);
    static void PutOnFeet(Node& body); // upright, too
    void RotateSelf(float offset);
    void PlayCustomRoleAni();

    // -- Colours, pictures and parts: `id` and `type` are FaceTypes -------------------------------------------
    void ChangeColor(int id, Vector4 color);
    // The callback gets the type and path as one text, and the hair if it was that.
    void ChangeSprite(int type, const std::string& path, const Callback<std::string, Ref<Node>>& cb,
                      bool showload);
    // Hair or a head; none when it can't be had. `extraData`: see SaveData::hairExtra.
    void ChangePrefab(int type, const std::string& path, const std::string& extraData,
                      const Callback<Ref<Node>>& cb, bool showload);
    void TakeOff(FaceType part); // hair or a head
    void ResetColours();         // and pictures: as it was made
    void ChangeFace(FaceType type, const Shared<UserFaceData>& data, const Callback<>& cb,
                    const FaceChange& how);

    // -- Places, in the world -----------------------------------------------------------------------------------
    Ref<Node> GetBonePos(const std::string& name) const;
    List<Ref<Node>> GetBonesTrans() const; // those that every figure has
    Vector3 GetNeckPos() const;
    float GetShoulderY();
    float GetHeadTopY();

    Shared<RoleCustomData> bodyData;
    Shared<CustomRoleCreater> creater; // made it, and can put another look on it
    float toeOffset = -0.1f;           // how far the toes' bone is above the sole, below 0
    bool sleeps = false;               // see ExpressionManager::CloseEyes

protected:
    void Created() override;
    void Destroyed() override;
    void PerFrame() override;

private:
    float SoleHeight() const; // above the ground
    void Lift(float height);
    void TurnEyes(const std::string& name, float value);
    bool ShapeSpecial(const std::string& name, float value);
    void ShapeHair(const std::string& name, float value);
    List<Ref<engine::Material>> MaterialsOf(int type) const; // that colours and pictures go to
    void AddFaces(List<Ref<engine::Material>>& materials) const;
    void SetPicture(int type, const char* property, const Ref<engine::Texture>& picture);
    void Remember(const Ref<engine::Material>& material, const char* property);
    void ShowMakeUp(const Ref<engine::Material>& material, std::string_view property);
    void Keep(FaceType part, const std::string& model, const std::string& extra); // for saving
    void FinishFace(FaceType type, const Shared<UserFaceData>& data, const Callback<>& cb,
                    const FaceChange& how);
    void ChangePictures(const Shared<UserFaceData>& data, const Callback<>& cb, bool showload);

    Ref<engine::Animator> ani;
    Ref<CombineSkinMesh> mCombine;
    Ref<engine::SkinnedMeshRenderer> body, Face, jiemao_L, jiemao_R, meimao_L, meimao_R;
    List<Ref<engine::SkinnedMeshRenderer>> blendSmr; // follow the face's shapes
    Ref<engine::SpringBones> breast;
    Ref<Node> toe, eye_l, eye_r;
    Ref<EyeController> eyeController;
    Map<std::string, float> blendValueDic;
    Map<std::string, char> eyeTurns_; // the last direction, on each axis
    float bareToeOffset_ = 0;
    float standsAt_ = 0; // how high it is when it rests on its feet
    Rests rests_ = Rests::OnFeet;
    Ref<Node> shoulderBone, headTopBone;
    std::string hairPlace_; // of the hair that is there: see SaveData::hairExtra
    Map<int, int> asked_; // by FaceType: the number of what was asked for last, whatever comes when
    Map<int, std::string> shown_; // the picture that is there while another one is on its way

    struct Natural { // what a material had before it was changed
        Ref<engine::Material> material;
        const char* property;
        Colour colour;
        Ref<engine::Texture> picture;
    };
    std::vector<Natural> natural_;
};

} // namespace VantaClient
