// The tour over the playground's other half: a ladder, a trampoline, wind, a tyre on a rope, and things to take along.
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/held/HoldObjectComponent.h"
#include "components/lighting/LightBinderComponent.h"
#include "components/motion/LadderComponent.h"
#include "components/motion/RopeCorpComponent.h"
#include "components/music/MusicBinderComponent.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Canvas.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using engine::Touch;

static void Climb(Tour& tour) {
    tour.Until([] { return bool(Node::FindBehaviour<LadderComponent>()); }, "there is no ladder");
    auto ladder = Node::FindBehaviour<LadderComponent>();
    // Puts the user in front of the ladder and lets them walk the last 0.7 up to it.
    StandAt({-9, 0, 7}, 0);
    WalkTo({-9, 0, 7.7f});
    tour.Wait(1.2);
    tour.Snap("ladder");
    ladder->OnClickComponent(true);
    tour.Wait(1.5);
    // The stick stays pushed forwards until the user is higher than 2.5. Letting go earlier would
    // end the climb halfway.
    HoldStick({0, 100});
    tour.Wait(1.5);
    tour.Snap("climbs");
    tour.Until([] { return Place().y > 2.5f; }, "nobody gets up there");
    Touch::Up();
    tour.Until(&IsFree, "the ladder doesn't let go");
    tour.Wait(0.5);
    tour.Snap("on-the-tower");
    // The height is asked a second time, half a second after the ladder has let go. Somebody who
    // sinks through the tower's floor passes the first test and fails here.
    tour.Expect(Place().y > 2.5f, "one falls off the tower, to " + ToText(Place()));
}

static void Bounce(Tour& tour) {
    StandAt({-6, 1.2f, 9}, 200);
    float highest = 0;
    // Looks 40 times, 0.05 seconds apart, because one look could miss the top of the jump. The
    // user starts at 1.2, so a plain fall doesn't reach the 1.4 asked for below; the trampoline
    // has to add more than 0.2. The picture at i == 22 is taken after 23 waits, about 1.15 seconds
    // in.
    for (int i = 0; i < 40; ++i) {
        tour.Wait(0.05);
        highest = std::max(highest, Place().y);
        if (i == 22)
            tour.Snap("trampoline");
    }
    tour.Expect(highest > 1.4f, "the trampoline throws nobody, highest " + ToText(highest));
    StandAt({-10.8f, 0, 9}, 90);
    // Nobody touches the stick during this second, so a change in x comes from the fan: from -10.8
    // the user has to get past -10.4.
    float from = Place().x;
    tour.Wait(1);
    tour.Snap("wind");
    tour.Expect(Place().x > from + 0.4f, "the fan blows nobody away");
}

static void Swing(Tour& tour) {
    auto rope = Node::FindBehaviour<RopeCorpComponent>();
    tour.Expect(bool(rope), "there is no tyre");
    StandAt({-12.4f, 0, 3.9f}, 0);
    tour.Wait(0.5);
    tour.Snap("tyre");
    // Play and Stop are called on the tyre itself, without an icon. After Stop the user has to be
    // free again within half a second.
    rope->Play();
    tour.Wait(1);
    tour.Snap("swings");
    rope->Stop();
    tour.Wait(0.5);
    tour.Expect(IsFree(), "the tyre doesn't let go");
}

// Both hands full; Mia has taken the balloon too.
static void Hold(Tour& tour) {
    auto things = SceneElement::WithComponent(ComponentClass::HoldObjectSave);
    tour.Expect(things.size() == 2, "there is nothing to hold");
    auto mia = Invite("Mia", "playground", {-7.6f, 0, 7.2f});
    Protos::HoldComponentSync takes;
    takes.Start = true;
    takes.Userid = mia->id;
    // Mia claims the first of the two things, and the user takes that one too, so two people hold
    // the same guid.
    takes.Guid = {things.front()->guid};
    mia->SetState("HoldComponentSync", takes);
    StandAt({-6.9f, 0, 6.8f}, 200);
    // Both things are played one after the other, which fills both hands.
    for (const auto& thing : things)
        thing->Get<HoldObjectComponent>()->Play();
    tour.Until([&] { return AiController::GetInstance()->GetAi(mia->id) != nullptr; },
               "Mia doesn't come");
    tour.Wait(2);
    tour.Snap("hands-full");
    // One thing is let go and the other stays in the hand. Mia has to have heard a
    // HoldComponentSync, which shows that what the user holds is told to others.
    things.front()->Get<HoldObjectComponent>()->Stop();
    tour.Until([&] { return mia->heard.contains("HoldComponentSync"); }, "nobody hears of it");
    tour.Wait(0.3);
    tour.Snap("one-hand");
}

// A fall leads back to the gate.
static void RunCourse(Tour& tour) {
    StandAt({-16, 0, 2.8f}, 0);
    // Walking to 4.6 leads over the start of the course first, before the user is set down further
    // on.
    WalkTo({-16, 0, 4.6f});
    tour.Wait(1.5);
    tour.Snap("course");
    // Sets the user among the spikes at z 7, slightly above the ground. The fall has to bring them
    // back to less than 5, near where the walk ended.
    PlayerController::GetInstance()->SetRolePosition(Vector3{-16, 0.2f, 7});
    tour.Until([] { return Place().z < 5; }, "the spikes catch nobody");
    StandAt({-14, 0, 8.6f}, 0);
    HoldStick({0, 100});
    tour.Wait(2.5);
    Touch::Up();
    tour.Snap("crate");
    StandAt({-16, 0, 12.4f}, 230);
    tour.Wait(1);
    tour.Snap("cannons");
}

static void Celebrate(Tour& tour) {
    StandAt({-1.6f, 0, 9}, -12);
    tour.Wait(2);
    // All presents and lamps are played at once, so the pictures don't depend on the order in
    // which they are found.
    for (const auto& gift : SceneElement::WithComponent(ComponentClass::EffectBinderSave))
        gift->Get<EffectBinderComponent>()->Play();
    for (const auto& lamp : SceneElement::WithComponent(ComponentClass::LightBinderSave))
        lamp->Get<LightBinderComponent>()->Play();
    tour.Wait(0.5);
    tour.Snap("confetti");
    tour.Wait(1);
    tour.Snap("confetti-falls");
}

static void Listen(Tour& tour) {
    auto radio = Node::FindBehaviour<MusicBinderComponent>();
    tour.Expect(bool(radio), "there is no radio");
    radio->Play();
    // The sound may need time to begin, so this waits for it. Stop has to work at once: the source
    // is asked right after it, without a wait.
    tour.Until([&] { return radio->Get<engine::SoundSource>()->IsPlaying(); },
               "the radio is silent");
    radio->Stop();
    tour.Expect(!radio->Get<engine::SoundSource>()->IsPlaying(), "the radio can't be switched off");
}

void TourClimbing(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "playground");
    Climb(tour);
    Bounce(tour);
    Swing(tour);
    RunCourse(tour);
    Celebrate(tour);
    Listen(tour);
    // Hold comes last, since it brings Mia into the room and leaves one thing in the user's hand,
    // which would be in the way of the other steps.
    Hold(tour);
    LeaveRoom(tour);
}
