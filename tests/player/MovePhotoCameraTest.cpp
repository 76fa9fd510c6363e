// Fingers over the stage for photos: one turns, two move and scale, at any rate of frames.
#include "player/MovePhotoCamera.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "tests/World.h"

namespace {

class MovePhotoCameraTest : public World {
protected:
    MovePhotoCameraTest() {
        area->rotateAction = [this](float x) { heard += Format("turn {0}, ", x); };
        area->moveAction = [this](Vector2 way) { moved += way; };
        area->scaleAction = [this](float times) { scaled *= times; };
        Watcher::On(MoxEventType::EndDragView, Callback<>([this] { heard += "end, "; }));
    }
    static engine::PointerEvent At(int finger, float x) {
        engine::PointerEvent event;
        event.pointer = finger;
        event.position = {x, 0};
        return event;
    }
    Ref<VantaClient::MovePhotoCamera> area = Create<Node>()->Add<VantaClient::MovePhotoCamera>();
    std::string heard;
    Vector2 moved;
    float scaled = 1;
};

} // namespace

TEST_F(MovePhotoCameraTest, OneTurnsTwoMoveAndScale) {
    area->OnPointerDown(At(1, 100));
    area->OnDrag(At(1, 130));
    area->OnPointerDown(At(2, 230));
    area->OnDrag(At(2, 238));
    EXPECT_EQ(scaled, 1) << "fingers tremble";
    for (float x = 240; x <= 330; x += 3) // as many small steps as a fast screen tells
        area->OnDrag(At(2, x));
    EXPECT_NEAR(scaled, 2, 0.1f);
    EXPECT_NEAR(moved.x, 50, 0.1f);
    area->OnPointerUp(At(1, 130));
    EXPECT_EQ(heard, "turn 30, ");
    area->OnDrag(At(2, 340));
    area->ThisNode().SetActive(false); // the page closes under the finger
    EXPECT_EQ(heard, "turn 30, turn 10, end, ");
}
