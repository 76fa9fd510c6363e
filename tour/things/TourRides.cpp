// The tour over what carries people in the playground, and over its sports: a horse, a hoop and a slope, where
// somebody else is too.
#include "components/framework/SceneElement.h"
#include "components/rides/TakeRideComponent.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "components/sport/RankFireListComponent.h"
#include "components/sport/SkierController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Slider.h"
#include "engine/input/Touch.h"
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

// Waits until there is at least one of the kind and takes the first. After a room is entered anew
// it has to be called again, as an element found earlier belongs to the last visit.
static Ref<SceneElement> Find(Tour& tour, ComponentClass kind) {
    tour.Until([=] { return !SceneElement::WithComponent(kind).empty(); },
               Format("{0} is missing", EnumName(kind)));
    return SceneElement::WithComponent(kind).front();
}

static void Ride(Tour& tour) {
    auto horse = Find(tour, ComponentClass::TakeRideSave);
    StandAt(horse->ThisNode().PointToWorld({-1.4f, 0, 0}), horse->ThisNode().Angles().y + 40);
    tour.Wait(1);
    tour.Snap("horse");
    // The button to get on bears the guid of the horse as its name.
    tour.Tap(horse->guid);
    tour.Wait(1);
    tour.Expect(!IsFree(), "nobody gets on");
    tour.Snap("on-the-horse");
    Vector3 from = Place();
    HoldStick({0, 100}); // beyond its edge one gallops
    tour.Wait(1.5);
    tour.Snap("trot");
    // The finger is still down from HoldStick and is merely moved, to 300 above the middle where
    // 100 was enough for a trot.
    Touch::Move(engine::Canvas::ToPixel(*Node::FindInWorld("sensing"), {}) + Vector2(60, 300));
    tour.Wait(2);
    tour.Snap("gallop");
    Watcher::Dispatch(MessageTypes::jumphandle);
    tour.Wait(0.35);
    tour.Snap("leap");
    // Looked at 0.35 s after the jump, while she is still in the air; on landing the height would
    // tell nothing.
    tour.Expect(Place().y > 1.2f, "the horse doesn't jump");
    Touch::Up();
    tour.Wait(1.5);
    // Measured over the whole ride, after the finger is up and the horse has had time to stop.
    tour.Expect((Place() - from).Length() > 4, "the horse stays where it is");
    tour.Snap("rests");
    Watcher::Dispatch(MessageTypes::getoffCar);
    tour.Wait(1);
    tour.Expect(IsFree() && Place().y < 0.3f, "nobody gets off, at " + ToText(Place()));
    tour.Snap("beside-it");
}

static void WatchRider(Tour& tour, Guest& mia) {
    auto horse = Find(tour, ComponentClass::TakeRideSave);
    Vector3 place(-6, 0, -1.6f);
    StandAt({-4.6f, 0, 0.4f}, 262);
    Protos::TakeRideSync ride;
    ride.Guid = horse->guid;
    ride.Userid = mia.id;
    // No one rides on Mia's side: her ride is nothing but these messages, each with a pose, a
    // speed and the sign that she sits on the horse.
    ride.Isexecute = ride.IsInput = true;
    ride.Rotate = {0, 0, 0, 1};
    for (float speed : {8.f, 20.f}) {
        ride.RideSpeed = speed;
        float way = speed > 10 ? 1 : -1; // there and back
        for (int i = 0; i < (way < 0 ? 8 : 5); ++i) {
            // At speed 8 she goes back by 0.4 a step, eight times, from -6 to -9.2. At 20 she
            // comes forward by 1 a step, five times, to -4.2.
            place.x += way * speed * 0.05f;
            // A quarter turn about y, to one side or the other: sine and cosine of 45 degrees are
            // both the root of a half.
            ride.Rotate = {0, way * std::sqrt(0.5f), 0, std::sqrt(0.5f)};
            ride.Position = {place.x, place.y, place.z};
            mia.Share("TakeRideSync_" + mia.id, ride);
            tour.Wait(0.2);
            // The last step but one, so she is still under way in the picture.
            if (i == (way < 0 ? 6 : 3))
                tour.Snap(way > 0 ? "mia-gallops" : "mia-trots");
        }
    }
    LeaveRoom(tour); // who comes later sees her there too
    EnterRoom(tour, "playground");
    // The room was left without a message that ends the ride, and Mia stayed. The new horse
    // therefore has to learn from the room that it is taken.
    horse = Find(tour, ComponentClass::TakeRideSave);
    tour.Until([&] { return horse->Get<TakeRideComponent>()->isUsed(); }, "nobody rides");
    StandAt(horse->ThisNode().Position() + Vector3(2.6f, 0, 2.6f), 205);
    tour.Wait(1);
    tour.Snap("mia-still-rides");
    // Same message, last pose, but no longer carried out: this gives the horse back.
    ride.Isexecute = false;
    mia.Share("TakeRideSync_" + mia.id, ride);
    tour.Until([&] { return !horse->Get<TakeRideComponent>()->isUsed(); }, "Mia keeps the horse");
}

// Lets go when the bar is at its best.
static void Throw(Tour& tour, const char* picture) {
    auto button = Node::FindInWorld("gameBasketball");
    tour.Expect(bool(button), "there is nothing to throw with");
    Touch::Down(engine::Canvas::ToPixel(*button, {}));
    tour.Wait(0.5);
    if (picture)
        tour.Snap(Format("{0}-aims", picture));
    // Looked for after the finger is down and half a second has passed, as the bar belongs to the
    // aiming.
    auto bar = Node::FindInWorld("worldCanvas")->GetBelow<engine::Slider>();
    // Good is between 0.46 and 0.54. Lifting the finger is what throws, so it follows at once; a
    // wait in between would let the bar run on.
    tour.Until([&] { return std::abs(bar->Value() - 0.5f) < 0.04f; }, "the bar stands still");
    Touch::Up();
    tour.Wait(0.32);
    if (picture)
        tour.Snap(Format("{0}-throws", picture));
    tour.Wait(1);
    if (picture)
        tour.Snap(Format("{0}-scores", picture));
    tour.Wait(0.6);
}

static void PlayBall(Tour& tour, Guest& mia) {
    auto hoop = Find(tour, ComponentClass::BasketBallSave);
    Node& place = hoop->ThisNode();
    mia.Walk(place.PointToWorld({1.6f, 0, 2}));
    StandAt(place.PointToWorld({0, 0, 4}), place.Angles().y + 180);
    tour.Wait(1.5);
    tour.Snap("court");
    tour.Tap(hoop->guid);
    tour.Wait(0.5);
    tour.Snap("dribbles");
    Throw(tour, "one");
    Protos::BasketBallInput input;
    input.Guid = hoop->guid;
    input.Userid = mia.id;
    // Mia joins on the same hoop after the user's first throw, so the second one is made while
    // both play.
    input.IsEnable = true;
    input.BasketAni = int(BallEventSet::idle);
    mia.Share("BasketBallInput", input);
    HoldStick({60, -60});
    tour.Wait(0.6);
    tour.Snap("walks-with-it");
    Touch::Up();
    Throw(tour, nullptr);
    tour.Snap("both-play");
    int points = hoop->Get<BasketBallBinderComponent>()->throwBasketBallCount;
    // Two throws at 3 points each. Both were let go near the middle of the bar, and the second one
    // from another place, after a few steps with the ball.
    tour.Expect(points == 6, Format("two good throws are worth {0}", points));
    // The round ends by itself and not by a tap, hence the long limit.
    tour.Until(&IsFree, "the round doesn't end", 120);
    tour.Wait(1);
    input.IsEnable = false;
    mia.Share("BasketBallInput", input);
    auto board = place.GetBelow<RankFireListComponent>();
    StandAt(board->ThisNode().PointToWorld({1.3f, 0, 1.6f}), board->ThisNode().Angles().y + 180);
    tour.Wait(1);
    tour.Snap("score-board");
    board->Play();
    tour.Wait(1);
    tour.Snap("ranking");
    tour.Tap("close_but");
}

static void Ski(Tour& tour, Guest& mia) {
    // Standing at the top of the slope is enough to be put on a board; nothing is tapped.
    StandAt({6.2f, 2, 16.7f}, 270);
    tour.Until([] { return !IsFree(); }, "nobody gets onto a board");
    tour.Wait(1);
    tour.Snap("on-a-board");
    HoldStick({0, 100});
    tour.Wait(1);
    tour.Snap("glides");
    Watcher::Dispatch(MessageTypes::jumphandle);
    tour.Wait(0.25);
    tour.Snap("jumps");
    tour.Until(&IsFree, "the board doesn't let go");
    // The stick is held until the board has let go, so she keeps gliding to the end of the slope.
    Touch::Up();
    tour.Wait(0.5);
    tour.Snap("off-the-board");

    Protos::SkierAniamtorControl clip;
    clip.Userid = mia.id;
    clip.State = true;
    // Start and walk are sent in this order and before the first pose, so Mia is on a board when
    // she begins to move.
    clip.ClipEnum = int(SkierController::SkierClipEnum::start);
    mia.Share("SkierAniamtorControl", clip);
    clip.ClipEnum = int(SkierController::SkierClipEnum::walk);
    mia.Share("SkierAniamtorControl", clip);
    Protos::SkierTransform pose;
    pose.Userid = mia.id;
    pose.Rotate = {0, -std::sqrt(0.5f), 0, std::sqrt(0.5f)};
    // A turn of about 10 degrees about x, which fits the slope below: 1.7 down over 9 is nearly 11
    // degrees.
    pose.Offset = {0.09f, 0, 0, 0.996f}; // down the slope
    StandAt({-5.4f, 0, 15.2f}, 80);
    for (int i = 0; i < 12; ++i) {
        float x = 6.4f - 0.5f * float(i);
        // Height follows from x along the slope. The first pose is at x 6.4 and about 1.64 high,
        // the twelfth at 0.9 and about 0.6.
        pose.Movepositon = {x, 0.05f + 1.7f * (x + 2) / 9, 16.7f};
        mia.Share("SkierTransform", pose);
        tour.Wait(0.1);
    }
    tour.Snap("mia-glides");
}

static void RideCarpet(Tour& tour, Guest& mia) {
    Ref<Node> carpet = &Find(tour, ComponentClass::RoleInObjectSyncComponent)->ThisNode();
    // She steps on at the near end of its way and is checked after it has passed -0.5, so the
    // carpet has carried her some 2 units by then.
    tour.Until([&] { return carpet->Position().x < -2.5f; }, "the carpet doesn't come");
    StandAt(carpet->Position() + Vector3(0.4f, 0.1f, 0), 180);
    tour.Until([&] { return carpet->Position().x > -0.5f; }, "the carpet doesn't go");
    tour.Snap("carpet");
    // She stepped on 0.4 beside its middle and has to be there still, within 0.2: with the carpet
    // at -0.4 she may be between -0.2 and 0.2.
    tour.Expect(std::abs(Place().x - carpet->Position().x - 0.4f) < 0.2f,
                "the carpet leaves the user behind, at " + ToText(Place()));
    tour.Until([&] { return mia.positions.contains(OwnId()); }, "Mia doesn't see that");
}

void TourRides(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "playground");
    Ride(tour);
    auto mia = Invite("Mia", "playground");
    // It isn't enough that Mia is in the room: the user's side must have a figure for her, as the
    // stations below show what she does.
    tour.Until([&] { return bool(AiController::GetInstance()->GetAi(mia->id)); },
               "Mia doesn't come");
    WatchRider(tour, *mia);
    PlayBall(tour, *mia);
    Ski(tour, *mia);
    RideCarpet(tour, *mia);
    LeaveRoom(tour);
}
