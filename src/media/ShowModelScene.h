// ShowModelScene: a stage where the user's avatar stands alone, far from the room, for photos. A page shows what its
// camera sees, and ends it when it closes:
//
//   auto stage = ShowModelScene::showmodelscene(); // comes with the first call
//   World->SetTexture(stage->Picture());
//   stage->CloseModel();
//
// Not in use yet: SetShowPanPos.
#pragma once

#include "engine/draw/Effects.h"

namespace engine {
class Camera;
class RenderTexture;
struct Clip;
} // namespace engine
namespace VantaClient {
class CustomRoleController;
}
class AnimatorControl;
class RefreshSceneSpawn;
class StageBackdrop;

enum class PoseEnd { Stays, Stands };

class ShowModelScene final : public Behaviour {
    DESCRIBED(ShowModelScene)

    static Ref<ShowModelScene> instance() { return *instance_; } // none while there is no stage
    static Ref<ShowModelScene> showmodelscene();
    void CloseModel();

    const Ref<engine::RenderTexture>& Picture() const { return picture_; }
    void SetSize(Vector2 pixels); // of the picture

    // -- Who stands there; what is asked for before they come is done then ------------------------------------------
    void PlayAnimation(const Shared<engine::Clip>& clip, PoseEnd end);
    void StopAnimation();
    Ref<VantaClient::CustomRoleController> Avatar() const;

    // -- Behind them, one at a time; `lost`: it can't be had ---------------------------------------------------------
    void ShowBg(const std::string& url, const Callback<>& lost = {});
    void ShowBg(const Ref<engine::Texture>& photo);
    void showSpace(const std::string& material, const Callback<>& lost = {});
    void ClearBg();                                 // the stage's own again
    void SpaceRote(float offset_x, float offset_y); // turns the space by pixels
    const Shared<engine::ColourLookup>& Filter() const { return filter_; }

    // -- In a loaded scene in place of the stage -----------------------------------------------------------------------
    void SetShowPanPos(const Ref<RefreshSceneSpawn>& loaded);
    void ClearShowPan();

    Ref<Node> modelpan; // what they stand on
    Ref<Node> showrole; // the avatar; none until it comes
    Ref<engine::Camera> playercamera;
    bool setpan = false; // they stand in a room instead

protected:
    void PerFrame() override;
    void Destroyed() override;

private:
    void ShowModel();
    void Creatshowrole();
    void Play();
    void LowerFloor();
    void See(Vector3 eye, float view, Vector3 feet);

    static inline PerWorld<Ref<ShowModelScene>> instance_;
    Ref<StageBackdrop> bgrender, SpaceModel;
    Ref<Node> effect;
    std::vector<Ref<Node>> grounds_; // with what stands on them
    Ref<Node> photoGround_;          // wherever they stand on a photo
    Ref<engine::RenderTexture> picture_;
    Shared<engine::ColourLookup> filter_;
    Shared<AnimatorControl> mcontrol;
    Shared<engine::Clip> pose_;
    PoseEnd end_ = PoseEnd::Stands;
    Ref<RefreshSceneSpawn> scene;
};
