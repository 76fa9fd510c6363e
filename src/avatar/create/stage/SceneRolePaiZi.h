// SceneRolePaiZi: a board on the stage where characters are made, with the picture of a look to tap.
#pragma once

#include "avatar/record/MouldReplies.h"
#include "engine/input/PointerEvent.h"
#include "proto/records/SceneRoleSelectType.h"

namespace engine {
class Picture;
class Texture;
} // namespace engine

class SceneRolePaiZi final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(SceneRolePaiZi)
    using Look = Shared<VantaClient::UserMouldImageData>;

    static inline PerWorld<bool> mIsCanSelect; // the boards answer
    static void LetSelect() { *mIsCanSelect = true; }

    // It answers while the stage is at that step.
    void InitCont(SceneRoleSelectType jupdeType, const Look& UserMould,
                  const Callback<Look>& action);
    // "": the look's own picture. `isBack`: with a flash around it.
    void SetTexture(const std::string& mould_icon, bool isBack);
    void SetMat(const Ref<engine::Texture>& texture);
    void SetSonShow(bool isShow);

    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    bool Answers() const;
    Routine HideSon();

    static constexpr float Slip = 100; // pixels that a finger may move during a tap
    Ref<engine::Picture> mMeshRender;
    Ref<Node> mSon; // its highlight
    SceneRoleSelectType mJupdeType = SceneRoleSelectType::SelectGender;
    Callback<Look> action;
    Look mUserMould;
};
