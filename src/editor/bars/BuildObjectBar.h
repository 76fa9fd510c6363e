// BuildObjectBar: moves the chosen thing: by a handle over the ground, by another one up and down. It can stick to what
// lies under it, and the camera can turn to it.
#pragma once

#include "editor/bars/EditBar.h"

class DecorationHeightBar;
class UGUIDargEvent;
namespace engine {
class Toggle;
struct PointerEvent;
} // namespace engine

class BuildObjectBar final : public EditBar {
    DESCRIBED(BuildObjectBar)

    void OnClickFocusOn();

protected:
    void Created() override;
    void OnInit(const Ref<Node>& thing) override;
    void Disabled() override;
    void Arrange(const engine::Rect& thing) override;

private:
    void Follow(const Ref<UGUIDargEvent>& handle, bool movey);
    void Grip(const engine::PointerEvent& event);

    Ref<UGUIDargEvent> point, heightpoint; // the handles
    Ref<DecorationHeightBar> buildheightbar;
    Ref<engine::Toggle> tilepan; // on: it sticks
    Ref<Node> focusonbtn, Ways, Height;
    std::optional<int> finger_; // that drags
    Vector2 grip_;              // from the thing's place on the screen to the finger
};
