// AvatarStage: an avatar on a small stage of its own, as a picture in a page. One finger turns and tilts them, two come
// closer and look aside.
//
//   /Stage: {avatar-stage: , size: [fill, 1400]}                 in the page's template
//   Stage->ShowOwn(), Stage->Show(user->user_id, mould->mould_gender, mould->mould_wear);
#pragma once

#include "core/timers/Retry.h"
#include "core/util/Latest.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "engine/ui/ThemeValues.h"

namespace VantaClient {
class CustomRoleController;
struct RoleBuild;
} // namespace VantaClient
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
    // Nobody's in particular, as `Show` has it but with nothing of theirs behind them.
    void ShowLook(int gender, const std::string& wear, const VantaClient::RoleBuild& build,
                  const Callback<bool>& done = {});
    void ShowThing(const Ref<Node>& thing); // alone, as large as there is room for it
    void ShowStyle();                       // the user's own again, which they may have changed
    // One colour in place of what stands behind them, now and for whoever comes.
    void ShowColour(const engine::Fill& colour);
    void Place(const std::string&
                   place); // "x,y,z,angle,scale", as lists of poses have it; "" is the middle
    void SeeAll();         // as at first, whatever fingers did
    // Glides there. The eye's place is that above the middle of the ground; `seen` is half the height that fills the
    // picture.
    struct View {
        Vector3 eye{0, 0.92f, -6.5f}, angles;
        float seen = 1.25f;
        // 180: who stands there looks at the eye. Else as fingers turned them.
        std::optional<float> facing;
        Vector2 pull{-0.8f, 0.5f}; // how far down and up; zero: fingers only turn them
    };
    void GlideTo(const View& view);
    void AddRoomForHat(View& view) const;      // above, if they wear one, also while it loads
    static constexpr float ThingsFacing = 205; // one sees that they are no pictures
    static constexpr float OverShoulder = 35;  // for what hangs on their back
    void Clear();                              // nobody stands there, and there is no stage

    const Role& Avatar() const { return role_; }
    const Ref<Node>& Scene() const { return scene_; } // for CustomManager::ChangeOtherBg
    float Height() const { return height_; }          // of who or what stands there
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
    void Stand(const Ref<Node>& who);
    void Rest(); // in no pose
    void AskStyle(const std::string& userId);
    Callback<Json> Again(const std::function<void()>& ask); // once that was refused
    void Look(Vector3 eye, float seen);
    void See(Vector2 aside, float seen);
    Vector2 Aside() const;
    Vector2 PlaceOf(Vector3 world) const;

    bool IsFlat() const;
    void Turn(Vector2 way);
    void Raise(float offset);
    void Zoom(float factor);
    void LookAside(Vector2 way);
    void OnTap(Vector2 pixel);

    Ref<Node> scene_, place_, ground_, who_;
    Ref<engine::Camera> camera_;
    Ref<engine::RenderTexture> target_;
    Ref<StageBackdrop> photo_; // behind them
    Role role_;                // none for a thing
    Callback<> pose_;          // has somebody else take theirs, once it is known
    engine::Tween glide_;
    float height_ = 0; // of the avatar, above its feet
    float offset_ = 0; // how far it was pulled up
    Vector2 pull_ = View().pull;
    float slope_ = 0; // of the ground, so that one sees more of it
    Latest asked_{this};
    Retry again_{this, 1};
    bool isPlain_ = false;
};
