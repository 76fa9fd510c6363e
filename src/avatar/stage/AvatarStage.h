// AvatarStage: an avatar on a small stage of its own, as a picture in a page. One finger turns and tilts them, two come
// closer and look aside.
//
//   /Stage: {avatar-stage: , size: [fill, 1400]}                 in the page's template
//   Stage->ShowOwn(), Stage->Show(user->user_id, mould->mould_gender, mould->mould_wear);
#pragma once

#include "engine/draw/Camera.h"
#include "engine/ui/ThemeValues.h"

namespace VantaClient {
class CustomRoleController;
}
class StageBackdrop;

class AvatarStage final : public Behaviour {
    DESCRIBED(AvatarStage)
    using Role = Ref<VantaClient::CustomRoleController>;

    // The user's, as it is saved, with what they chose to stand behind it and its pose. `done` hears whether there is
    // one; nobody hears when another is asked for meanwhile.
    void ShowOwn(const Callback<bool>& done = {});
    // Somebody else's. `wear` is the JSON of a SaveData.
    void Show(const std::string& userId, int gender, const std::string& wear,
              const Callback<bool>& done = {});
    void ShowStyle(); // the user's own again, which they may have changed
    // One colour in place of what stands behind them, now and for whoever comes.
    void ShowColour(const engine::Fill& colour);
    void Place(const std::string&
                   place); // "x,y,z,angle,scale", as lists of poses have it; "" is the middle
    void SeeAll();         // as at first, whatever fingers did
    void Clear();          // nobody stands there, and there is no stage

    const Role& Avatar() const { return role_; }
    const Ref<Node>& Scene() const { return scene_; } // for CustomManager::ChangeOtherBg
    Vector2 HeadPlace() const;                        // from the middle of the picture
    Callback<> tapped;                                // the avatar was

    float size = 1.25f; // half the height of what is seen at first

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    void Begin();
    void MakePlain();
    bool Take(const Ref<Node>& avatar);
    void See(Vector2 aside, float seen);
    Vector2 Aside() const;
    Vector2 PlaceOf(Vector3 world) const;

    void Turn(Vector2 way);
    void Zoom(float factor);
    void LookAside(Vector2 way);
    void OnTap(Vector2 pixel);

    Ref<Node> scene_, place_;
    Ref<engine::Camera> camera_;
    Ref<engine::RenderTexture> target_;
    Ref<StageBackdrop> photo_; // behind them
    Role role_;
    float height_ = 0; // of the avatar, above its feet
    float offset_ = 0; // how far it was pulled up
    int asked_ = 0;
    bool isPlain_ = false;
};
