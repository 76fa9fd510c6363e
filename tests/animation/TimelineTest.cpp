/*
 * Builds a stage with a timeline from text, plays it and checks the nodes bound to its two tracks
 * at chosen moments. The camera is bound in the text and the actor by Bind before playing. Clips
 * move them by curves, and one calls Flash through an event. Time runs on through all steps, so
 * each check rests on the Runs before it.
 */
#include "engine/animation/Timeline.h"
#include "tests/TemplateText.h"
#include "tests/World.h"

using namespace engine;

namespace {

class FlashCounter : public Behaviour {
    DESCRIBED(FlashCounter)
    int flashes = 0;
    void Flash() { ++flashes; }
};
DESCRIBE(FlashCounter, Behaviour, METHODS(Flash))

TEST_F(World, TimelineMovesWhatIsBoundToItsTracks) {
    // The text names FlashCounter, so the type has to be known before it is built.
    RegisterTypes<FlashCounter>();
    auto stage = BuildText(R"(
position: [0, 0, 0]
Timeline:
  bindings: {camera: Camera}
  tracks:
    - name: role
      clips:
        - own: {curves: [{field: position, keys: [{value: [0, 0, 0]}, {at: 1, value: [4, 0, 0], ease: Linear}]}]}
        - at: 2
          fade: 0.4
          own: {length: 1, curves: [{field: position, keys: [{value: [0, 2, 0]}]}]}
    - name: camera
      clips:
        - at: 0.5
          own:
            curves: [{field: position, keys: [{value: [0, 0, -1]}, {at: 1, value: [0, 0, -5], ease: Linear}]}]
            events: [{at: 0.5, call: Flash}]
/Camera: {FlashCounter: }
)");
    auto timeline = stage->Get<Timeline>();
    auto camera = stage->Find("Camera"), actor = Create<Node>("actor");
    int stops = 0;
    timeline->stopped.Add([&] { ++stops; });
    EXPECT_EQ(timeline->TrackNames(), (std::vector<std::string>{"role", "camera"}));
    EXPECT_EQ(timeline->Binding("camera"), camera);
    EXPECT_FALSE(timeline->Binding("role"));
    // The last clip begins at 2 and lasts 1; the camera's is over at 1.5.
    EXPECT_NEAR(timeline->Length(), 3, 1e-4f);

    timeline->Bind("role", actor);
    timeline->Play();
    Run(0.5);
    EXPECT_NEAR(actor->LocalPosition().x, 2, 0.01f);
    EXPECT_EQ(camera->LocalPosition(), Vector3(0, 0, -1)) << "its clip begins now";
    Run(0.5);
    EXPECT_NEAR(camera->LocalPosition().z, -3, 0.1f);
    EXPECT_EQ(camera->Get<FlashCounter>()->flashes, 1);
    timeline->Pause();
    Run(1);
    EXPECT_NEAR(timeline->Time(), 1, 0.001);
    timeline->Play();
    // At 2.2 s the fade of 0.4 s is half done: x is between 4 and 0, y between 0 and 2.
    Run(1.2);
    EXPECT_LT(Vector3::Distance(actor->LocalPosition(), {2, 1, 0}), 0.001f)
        << "half-way from one clip into the next";
    Run(1);
    EXPECT_FALSE(timeline->IsPlaying());
    EXPECT_EQ(stops, 1);
    // The pause fell on the event's own time, 0.5 + 0.5, and going on must not call it again.
    EXPECT_EQ(camera->Get<FlashCounter>()->flashes, 1);

    timeline->end = TimelineEnd::Loop;
    timeline->Play();
    Run(3.5);
    EXPECT_NEAR(actor->LocalPosition().x, 2, 0.05f) << "its second round";
    timeline->Stop();
    // A loop doesn't stop by itself; this one comes from Stop.
    EXPECT_EQ(stops, 2);
}

} // namespace
