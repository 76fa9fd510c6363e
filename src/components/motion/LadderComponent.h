// LadderComponent: who stands at one end of it may climb to the other, by the joystick. A jump lets go.
#pragma once

#include "components/framework/GameObjComponent.h"
#include "components/motion/BezierCurve.h"
#include "core/util/Latest.h"

class AnimatorControl;
class PlayerComponentControl;
class ScreenUIIconSet;

namespace ObjComponentConfig {

class LadderComponentData final : public ComponentData {
    DESCRIBED(LadderComponentData)

    Vector3 startpos, endpos; // its foot and its top, from where the object stands
    float speed = 1;
};

} // namespace ObjComponentConfig

class LadderComponent final : public GameObjComponent {
    DESCRIBED(LadderComponent)

    void OnInit() override;
    void RegEvent() override;
    void DisRegEvent() override;
    void OnClear() override;
    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void InSideLoopTrigger(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void OnControlPlayerMove(float offsetx, float offsety) override;

    void OnClickComponent(bool);
    void OnJump();

protected:
    void PerFrame() override;
    void Disabled() override;
    void Destroyed() override { OnClear(); }

private:
    enum class State { Free, GetsOn, Climbs, GetsOff };
    enum class ClipState { Missing, Awaited, Plays };

    bool IsAbove(Vector3 place) const;
    void FaceIt();
    void Hold();
    void Release();
    void PlayClip(const char* clip, const char* then = nullptr);
    void OnClipEnd(const std::string&);
    void ExitComponent(bool back);
    void ForgetIcon();

    Shared<ObjComponentConfig::LadderComponentData> curdata;
    Ref<PlayerComponentControl> controlcomponent;
    Shared<AnimatorControl> animatorControl;
    Ref<ScreenUIIconSet> screenui;
    State state_ = State::Free;
    bool isDown_ = false; // it goes from the top to the foot
    Vector3 triggerpos;   // where the icon was shown to the user
    Vector3 curstartpos, curtargetpos;
    float curvepre = 0; // how far along, 0 to 1
    Latest clip_{this};
    ClipState clipState_ = ClipState::Missing; // of the last one
    float moves_ = 0;                          // 1 up, -1 down
    BezierCurve curve;
};
