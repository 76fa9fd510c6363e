// EditBar: the base of the bars that stand beside the chosen thing and change it. What they change from the first finger
// on them until the last one is lifted is one step to undo; only then do they make room for the thing again.
#pragma once

#include "building/OperatingStepManager.h"
#include "editor/tools/FollowBar.h"
#include "engine/math/Rect.h"

class BuildObject;

class EditBar : public FollowBar {
    DESCRIBED(EditBar)

    void ClearBar(); // hides it until the next thing is chosen
    void SetFollowPos(bool update) override;

protected:
    using StepType = DecorateStep::StepType;

    void OnInit(const Ref<Node>& thing) override;
    void Disabled() override;
    virtual StepType Kind() const { return StepType::move; }
    // `thing`: what it covers of the screen, in the space of the bar's parent, which is the room for tools.
    virtual void Arrange(const engine::Rect& thing);
    // At this side of it, as far as the room reaches: `left` and `right` of it belong to others.
    void Put(Node& part, const engine::Rect& thing, Vector2 side, float left = 0, float right = 0);

    void Hold(bool isHeld); // by one finger more, or less
    bool IsHeld() const { return fingers_ > 0; }

    Ref<BuildObject> m_mbuild;

private:
    Vector3 State() const;                    // of what it changes
    std::optional<engine::Rect> Seen() const; // none while it is behind the camera
    engine::Rect Around(const engine::Rect& thing);
    void Finish();

    struct View {
        Ref<BuildObject> thing;
        Vector3 place, eye, way;
        bool IsLike(const View& other) const;
    };
    bool isUsed_ = false; // since it was seen like this
    View view_;
    engine::Rect around_;

    int fingers_ = 0;
    std::optional<Vector3> before_; // its State, while it is held
};
