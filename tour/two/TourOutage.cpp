// The server falls over while two are in a room, and is back after a second, five, and half a minute. It has forgotten who
// was there. Three seconds after both are back, each sees the other as before: on the bench, with the lantern or a gun,
// and hears him whistle.
#include "account/link/ReconnectController.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"
#include "engine/device/Device.h"
#include "engine/sound/Microphone.h"
#include "engine/sound/SoundWorld.h"
#include "engine/web/WebRequest.h"
#include "hub/team/PlayMateFriendController.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/UIPlayMatePop.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "player/guns/FPSControllerComponent.h"
#include "player/guns/FpsAi.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/team.pb.h"
#include "room/RoomSync.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

#include <cmath>
#include <numbers>

// Ends the server through a request that blocks until it is answered. Around it, the second player
// sits, holds things and whistles through a pretended microphone, while the first one looks and
// listens before and after each outage. Both then wait for their own return with IsBack, which
// relies on the shared counter of room arrivals being set to zero before the server ends. At last
// the two make a team, lose it with the server, and one of them makes another.
static void EndServerFor(int seconds) {
    engine::WebRequest::Make("POST", engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/server"),
                             "delay=" + ToText(seconds), "application/x-www-form-urlencoded")
        ->SendAndWait();
}

constexpr int Pitch = 1000;
// The step in phase from one frame to the next, in radians. With 48000 frames a second it would be
// about 0.131.
constexpr double Wave = 2 * std::numbers::pi * Pitch / engine::SoundPiece::Rate; // of a frame

namespace {
// Hands out as many samples as time has passed since it was made, less those already given. At a
// rate of 48000, a first call after 0.1 s gives 4800 and another at the same moment none. The
// running count also feeds the sine, so the tone goes on without a jump between calls.
class Whistle final : public engine::MicrophoneDevice {
    void Read(std::vector<float>& samples) override {
        for (auto due = long((Clock::SinceStart() - start_) * engine::SoundPiece::Rate);
             count_ < due; ++count_)
            samples.push_back(0.5f * float(std::sin(Wave * double(count_))));
    }
    double start_ = Clock::SinceStart();
    long count_ = 0;
};
} // namespace

// How much of that pitch there is in a quarter of a second.
static bool HearsWhistle(Two& two) {
    // Sums the sound against a sine and a cosine of the pitch. Taking both makes the result
    // independent of the phase in which the tone arrives, while other pitches mostly cancel out. A
    // tone of amplitude 0.5 gives about 0.25, so the limit of 0.01 still accepts one of 0.02.
    double sine = 0, cosine = 0;
    long count = 0;
    const Callback<engine::SoundPiece> listen{[&](const engine::SoundPiece& piece) {
        // Only the first channel is used. The count moves on after the cosine, so both sums see
        // the same frame.
        for (std::size_t i = 0; i < piece.samples.size(); i += engine::SoundPiece::Channels) {
            sine += piece.samples[i] * std::sin(Wave * double(count));
            cosine += piece.samples[i] * std::cos(Wave * double(count++));
        }
    }};
    engine::SoundWorld::Get().heard.Add(listen);
    two.Live(0.25);
    // The listener writes into locals of this function, so it must be gone before they are.
    engine::SoundWorld::Get().heard.Remove(listen);
    // Without a single frame the answer is false, and nothing is divided by zero.
    return count > 0 && std::hypot(sine, cosine) / double(count) > 0.01;
}

// Successful room joins since the last reset.
static int arrivals = 0;
static bool IsBack(const Two& two) { // a short outage is noticed after it
    return arrivals > 0 && !ReconnectController::GetInstance()->InReconnect() &&
           RoomSync::GetInstance()->IsInRoom() && two.Other() && !two.Other()->InLoading();
}

// What is held is looked for below the player, as an active node with the thing's name and
// "(Clone)".
static bool Holds(const Ref<RoleBase>& who, const Ref<SceneElement>& thing) {
    auto copy = who ? who->ThisNode().FindDeep(thing->ThisNode().Name() + "(Clone)") : nullptr;
    return copy && copy->IsActive();
}

// Sitting shows in the tree: the bench is somewhere above the player's node. Nobody, or a player
// without a parent, sits nowhere.
static bool SitsOn(const Ref<RoleBase>& who, const Ref<SceneElement>& thing) {
    for (Ref<Node> above = who ? who->ThisNode().Parent() : nullptr; above; above = above->Parent())
        if (above == &thing->ThisNode())
            return true;
    return false;
}

static std::size_t Members() {
    auto team = PlayMateManager::GetInstance()->GetTeamInfo();
    return team ? team->Users.size() : 0;
}

// A team is gone with the server that knew it, and the next one can be made.
static void LoseTeam(Tour& tour, Two& two) {
    const std::string theo = two.Other()->AiUserId;
    LeaveRoom(tour);
    two.Live(1);
    two.Meet("at home");
    if (two.isFirst) {
        PlayMateManager::GetInstance()->CreateTeamJoinRequest();
        // The team must exist before anybody is invited into it.
        two.Expect("has a team", [] { return Members() == 1; });
        PlayMateFriendController::InviteFun(theo, "Milo");
    } else {
        two.Expect("is asked", [] { return bool(Node::FindBehaviour<UIPlayMatePopCard>()); });
        two.Live(0.5);
        tour.Tap("OkBtn");
    }
    two.Expect("are two", [] { return Members() == 2; });
    // Both must count two members before the server ends, or zero members later would prove
    // nothing.
    two.Meet("are a team");
    if (two.isFirst)
        EndServerFor(5);
    two.Expect("the team is gone", [] { return Members() == 0; }, 30);
    two.Live(2);
    tour.Picture("without-a-team");
    two.Meet("without a team");
    if (two.isFirst) {
        PlayMateManager::GetInstance()->CreateTeamJoinRequest();
        two.Expect("has another team", [] { return Members() == 1; });
    }
    two.Meet("the end");
}

void TourOutage(Tour& tour) {
    Two two(tour, "playground");
    auto lantern = FindThing(tour, ComponentClass::HoldObjectSave, 0),
         bench = FindThing(tour, ComponentClass::SingPersonActionSave, 0),
         gun = FindThing(tour, ComponentClass::FPSControllerSave, 0);
    two.isFirst ? StandAt({0, 0, 0}, 90) : StandAt({1.8f, 0, -1}, 270);
    Watcher::On(MessageTypes::RoomJoinOK, Callback<>([] { ++arrivals; }));
    // The device is set before the voice button is tapped. Only the second player has the
    // permission, so a whistle heard by the first is his.
    engine::Microphone::Use([](int) { return std::make_unique<Whistle>(); });
    engine::Device::Pretend().permissions["android.permission.RECORD_AUDIO"] = !two.isFirst;
    two.Live(2);
    if (!two.isFirst)
        tour.Tap("voice@Button");
    // Bench and lantern come at 1 and 30 seconds, the gun at 5. What was used in the round before
    // is stopped first.
    for (int seconds : {1, 5, 30}) {
        bool hasGun = seconds == 5;
        const std::string when = Format("{0} s: ", seconds);
        if (!two.isFirst && hasGun) {
            bench->Get<SingPersonActionComponent>()->Use(false);
            lantern->Get<HoldObjectComponent>()->Stop();
            two.Live(1);
            gun->Get<FPSControllerComponent>()->Play();
        } else if (!two.isFirst) {
            if (seconds > 5)
                gun->Get<FPSControllerComponent>()->Stop();
            two.Live(1);
            lantern->Get<HoldObjectComponent>()->Play();
            bench->Get<SingPersonActionComponent>()->Use(true);
        }
        // Only the first player checks; the second returns at once. In the round with the gun, "!=
        // hasGun" demands that he neither sits nor holds the lantern.
        auto isAsBefore = [&](const std::string& time) {
            if (!two.isFirst)
                return;
            // Asked anew each time, since the other player may be a new object after the outage.
            auto theo = [&] { return Ref<RoleBase>(two.Other()); };
            two.Expect(
                when + "Milo sits " + time, [&] { return SitsOn(theo(), bench) != hasGun; }, 4);
            two.Expect(
                when + "Milo has the lantern " + time,
                [&] { return Holds(theo(), lantern) != hasGun; }, 1);
            two.Expect(
                when + "Milo has a gun " + time,
                [&] { return bool(theo()->Get<FpsController::FpsAi>()) == hasGun; }, 5);
            two.Expect(when + "Milo is heard " + time, [&] { return HearsWhistle(two); }, 5);
        };
        two.Live(3);
        isAsBefore("before");
        two.Meet(when + "before");
        // Must come after "before" and ahead of the outage, or an earlier arrival would pass for
        // the return.
        arrivals = 0;
        if (two.isFirst)
            EndServerFor(seconds);
        // Outlasts the outage by a second: 31 for the longest.
        two.Live(seconds + 1);
        tour.Picture(Format("after-{0}-seconds", seconds));
        two.Expect(when + "is back", [&] { return IsBack(two); }, 45);
        two.Meet(when + "both are back");
        two.Live(3);
        // A copy left over from before the outage would make two.
        two.Expect(
            when + "sees one other", [&] { return AiController::GetInstance()->All().size() == 1; },
            1);
        isAsBefore("afterwards");
        tour.Picture(Format("back-after-{0}-seconds", seconds));
        two.Meet(when + "the end");
    }
    LoseTeam(tour, two);
}
