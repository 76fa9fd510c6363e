// CustomRoleController: the body of an avatar: its shapes, colours, pictures, hair and head, and where its
// shoulders and the top of its head are.
#pragma once

#include "avatar/body/Slots.h"

namespace engine {
class SkinnedMeshRenderer;
}

namespace VantaClient {

class CombineSkinMesh;
class CustomRoleCreater;
class RoleCustomData;
class UserFaceData;

class CustomRoleController final : public Behaviour {
    DESCRIBED(CustomRoleController)

    // -- Shapes ----------------------------------------------------------------------------------------------
    // 0 to 100. `istemple`: for a moment, as in an expression; it isn't kept.
    void SetBlendShape(const std::string& name, float value, bool istemple);
    float GetBlendShapeValue(const std::string& name) const;
    void SetBoneScale(const std::string& name, Vector3 value);
    void SetBonePos(const std::string& name, Vector3 value);
    void SetBoneRot(const std::string& name, Vector3 value);
    void ChangeBody(const Shared<UserFaceData>& data);
    void UpdatePos(); // puts the feet on the ground
    void RotateSelf(float offset);
    void PlayCustomRoleAni();

    // -- Colours, pictures and parts ---------------------------------------------------------------------------
    void ChangeColor(int id, Vector4 color);
    void ChangeSprite(int type, const std::string& path, const Callback<std::string, Ref<Node>>& cb,
                      bool showload);
    void ChangePrefab(int type, const std::string& path, const std::string& extraData,
                      const Callback<Ref<Node>>& cb, bool showload);
    void ChangeFace(FaceType type, const Shared<UserFaceData>& data, const Callback<>& cb,
                    bool istemple, bool showload);
    void ChangeStyle(int styleid);

    // -- Places, in the world -----------------------------------------------------------------------------------
    Ref<Node> GetBonePos(const std::string& name) const;
    Vector3 GetNeckPos() const;
    float GetShoulderY();
    float GetHeadTopY();

    Shared<RoleCustomData> bodyData;
    Shared<CustomRoleCreater> creater; // made it, and can put another look on it
    float toeOffset = -0.1f;
};

} // namespace VantaClient
