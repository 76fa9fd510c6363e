// EndInSight: lists that load on do so when their end comes near, whoever moves them: a finger, the mouse wheel, or rows
// so few that the end is always in sight.
//
//   EndInSight::Watch(list->Scroll(), {this, &PartyNewView::Load}); // anew when it begins with other rows
#pragma once

#include "engine/input/PointerEvent.h"

namespace engine {
class ListView;
class ScrollView;
} // namespace engine

class EndInSight final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(EndInSight)

    // Heard once for each length of the list, and again with each swipe or turn of the wheel; also while something is under
    // way, when there are no more, and behind a row that says what went wrong.
    static void Watch(const Ref<engine::ScrollView>& list, const Callback<>& load);

    void OnScroll(const engine::PointerEvent&) override { toldAt_ = 0; }

protected:
    void LateFrame() override;

private:
    Ref<engine::ScrollView> list_;
    Ref<engine::ListView> rows_; // none: it has all of them at once
    Callback<> load_;
    float length_ = 0, toldAt_ = 0;
};
