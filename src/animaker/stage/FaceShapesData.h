// FaceShapesData: the face of an avatar at a time. FaceKeys: its faces over time.
#pragma once

#include <optional>

namespace VantaClient {
class CustomRoleController;
}

ENUM(EAniBlenderShapes, None, ZUOYANKAIHE, YOUYANKAIHE, ZHANGZUI_Q, ZHANGZUI_E, MEIMAOQINGXIE_Q,
     MEIMAOQINGXIE_E, MEIMAO_WAIFAN, MEIMAO_NEIFAN, ZUI_A, ZUI_O)

// Weights from 0 to 100. How the brows are formed otherwise is the person's own.
struct FaceShapesData {
    int time = 0;
    float ZUOYANKAIHE = 0, YOUYANKAIHE = 0; // 100: shut
    float ZUI_A = 0, ZUI_O = 0;
    float MEIMAOQINGXIE_Q = 0, MEIMAOQINGXIE_E = 0;

    float GetFaceShapesValue(EAniBlenderShapes shape) const; // 0 for one that shows don't use
    void SetFaceShapes(EAniBlenderShapes shape, float value);
};

// In the order of their times.
class FaceKeys {
public:
    FaceShapesData GetFaceDate(int time) const; // blended; the ends hold
    void Set(const FaceShapesData& face);       // in place of the one of its time
    bool Remove(int time);
    const FaceShapesData* Get(int time) const; // exactly then, or none
    int LastTime() const { return faces_.empty() ? 0 : faces_.back().time; }
    FaceKeys Scaled(float factor) const; // in time; of those that meet the last stays

    auto begin() const { return faces_.begin(); }
    auto end() const { return faces_.end(); }
    std::size_t size() const { return faces_.size(); }
    bool empty() const { return faces_.empty(); }

private:
    std::vector<FaceShapesData> faces_;
};

// Puts the faces of a show on an avatar, which stops blinking for it. `avatar`: or anything above it.
class FaceOfShow {
public:
    void SetAvatar(const Ref<Node>& avatar);
    void SetFace(const FaceShapesData& face);

private:
    Ref<VantaClient::CustomRoleController> role_;
    std::optional<FaceShapesData> shown_;
};
