// TweenComponent: moves a placed object through its key points: once, again and again, or to and fro. A tap, the
// trigger box or the scene itself sets it going. What goes by itself is at the same place for everybody, whenever
// they came; what somebody starts is told to the room; doors close again.
// Not in use yet: EditorPlay, EditorStop.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/motion/TweenBinderSaveData.h"
#include "components/motion/TweenPath.h"

class RoleBase;
struct SharedBy;
namespace engine {
class RigidBody;
}
namespace Protos {
struct TweenComponentSync;
}

class TweenComponent : public ComponentUniBase<ObjComponentConfig::TweenBinderSaveData> {
    DESCRIBED(TweenComponent)

    static bool InitObject(const SavedComponent& saved);
    static void Share(); // hears what others start

    void ClickEventHandler(bool on) override;
    void Play() override;
    void Stop() override;
    bool IsSwitch() const override { return IsDoor() || IsEndless(); }
    bool HearsTaps() const { return IsSwitch() || !IsOnWay(); }
    void SwitchKind(bool on) override;
    void PlayData();                          // whoever starts it
    void StopData(const Ref<RoleBase>& role); // counts only from the user
    void Reconnection(double passTime);       // as if it had been on its way for so long
    // What goes by itself begins its way anew, or did so some seconds ago: all players of a game do it at once.
    void Restart(float since = 0);

    // -- In the scene editor: it stays where it is until it is played --------------------------------------------
    static Ref<TweenComponent> InitObjectEditor(const Ref<SceneElement>& element,
                                                const Shared<Data>& record);
    void ResetPosition(); // from here on
    void EditorPlay();
    void EditorStop();

protected:
    void PerFrame() override;
    void FixedStep() override;

private:
    using Point = ObjComponentConfig::GlimraSegmentData;
    bool IsDoor() const { return data->triggerObjectType == Data::Door; }
    bool IsEndless() const; // a tap starts it, and the one after the next begins anew
    bool IsTold() const;
    bool IsOnWay() const { return state_ == Waits || state_ == Goes; }
    bool HasLeft() const { return state_ >= Goes; } // it isn't where it began
    bool Moves() const { return IsOnWay() || state_ == Closes; }
    void Arm();
    Shared<Point> DefaultTween() const; // where it is now
    List<Shared<Point>> WayPoints(const Shared<Point>& from) const;
    void Close();
    void SetOut(const Shared<Point>& from, double delay);
    void TweenKill(); // back to where it began
    void Follow();
    bool IsLate() const;
    void CatchUp();
    void GoTo(const TweenPath::Pose& pose);
    void Tell(bool start);
    void TellNewcomers(bool start) const;
    static void NetSync(const Protos::TweenComponentSync& message, const SharedBy& by);
    static void ComeLater(const std::string& text, const SharedBy& by);
    static void OnLeft(const std::string& userId);
    void ShowIcon();

    Shared<Point> m_startPosition;
    bool isLocalNode = false; // a part of another element
    TweenCourse course_;
    TweenPath closing_; // how a door closes again
    double begun_ = 0;  // game time
    double behind_ = 0; // by how much that was behind real time
    enum { AtStart, Waits, Goes, IsThere, Closes } state_ = AtStart; // only doors close
    Ref<engine::RigidBody> m_rigidbody;
};
