// AnimatorControl: plays clips on an object one after the other, calls back at moments of a clip, and tells
// when one has ended. Its owner has it run:
//
//   control = Create<AnimatorControl>(door, Callback<std::string>{this, &DoorComponent::OnEnd});
//   control->playclip("open", 1, {}, "idle", "");
//   void PerFrame() override { control->OnLoop(); }
#pragma once

namespace engine {
class Animator;
struct Clip;
} // namespace engine

struct clipactiontime {
    float time = 0; // 0 to 1 of the clip
};

struct AnimationTimeEvent {
    std::string clipname;
    std::vector<clipactiontime> actiontime; // the earliest first
    Callback<> eventhandle;
};

class AnimatorControl final : public Record {
public:
    using TimeEvent = std::optional<AnimationTimeEvent>;

    AnimatorControl(const Ref<Node>& object, const Callback<std::string>& onClipEnd);

    // `idlename` follows, unless an earlier call named another end. An unknown clip changes nothing.
    void playclip(const std::string& clipname, float speed, const TimeEvent& timeevent,
                  const std::string& idlename, const std::string& endclipname);
    // By the user's avatar.
    void playclip(const Shared<engine::Clip>& clip, float speed, const TimeEvent& timeevent,
                  const std::string& idlename, const Shared<engine::Clip>& end);
    void OnLoop();
    void Stop() { running = false; } // the object goes on

private:
    void Begin(const std::string& name, float speed, const TimeEvent& timeevent,
               const std::string& idlename);
    void CheckAnimationTimeEvent(const std::string& clip, float time, bool loops);
    void End(const std::string& clip);

    Ref<engine::Animator> manimtor;
    Callback<std::string> OnClipEnd;
    std::string idleclip = "idle", endclip, curclip;
    bool running = false;
    std::size_t checktimeeventindex = 0; // the next moment
    float round_ = 0;                    // which round of the clip it is
    TimeEvent curanimaltimeevent;
    Shared<engine::Clip> curanimationendclip;
};
