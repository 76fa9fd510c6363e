// ActionWheel: hold the button, slide up or down to one of six actions, let go, and the user's avatar does
// it. Or tap the button, and then the action. Which ones is kept in the user's bag. The column of places is
// the height of the screen that chooses them.
#pragma once

#include "engine/input/PointerEvent.h"
#include "net/http/UntilThere.h"

namespace engine {
class Picture;
class TimeRing;
} // namespace engine

// The user's six actions, by their places from 1 at the top. The bag changes them, and sends
// GameCustomEvent::ON_BAGACT_CHANGE.
class ActionWheelData {
public:
    struct ActWheelInfo {
        std::string act_name; // its clip
        std::string act_icon;
    };
    static constexpr int WheelSize = 6;
    static inline PerWorld<Map<int, ActWheelInfo>> Pos2ActName;
};

class ActionWheel final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(ActionWheel)

    // The place that a finger chooses, so far above the lower edge of a page of this height.
    static int GetSection(int height, float pointer);
    void SetWheelIcon();

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnKey(const engine::InputEvent& event) override;

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;
    void Disabled() override;

private:
    void OnWheel(const Json& reply);
    int PlaceOf(const Ref<Node>& over) const;
    void Choose(int place); // 0: none
    void Close();
    Routine Rest();

    Ref<Node> wheel, chosen;
    Ref<engine::Picture> chosenIcon;
    Ref<engine::TimeRing> img_block; // runs out while it rests
    std::optional<int> finger_;
    bool isTap_ = false; // which opened it, and leaves it open
    int ChooseActTab = 0;
    bool IsTimeBlockOn = false;
    UntilThere actions_{this};
};
