// Juno has a drink in her hand and sets off confetti at Milo's party, and leaves it by every way there is. Where she comes
// to, her screen is that of a fresh arrival; so is it when she is back at the party, and so is she and the room to Milo. By
// name only.
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/held/HoldObjectComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Particles.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "hub/doors/JumpSceneComponent.h"
#include "hub/doors/JumpSceneSaveData.h"
#include "net/http/SharedCall.h"
#include "net/socket/Networker.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"
#include "tour/letters/Banners.h"
#include "ui/mvc/GameCustomEvent.h"

#include <map>
#include <set>

// Sends Juno out of a party by a table of exits and checks that nothing stays behind, on her
// screen or in what Milo sees of her. Check keeps the first look at a place as the model and
// reports how later ones differ, so the fresh visits have to come before the first exit. Both
// phones go through the table in the same order and meet under its names. Between two exits Juno
// comes back, and takes a thing in her hand and sets off confetti again, so that there is
// something to leave behind.
constexpr const char* Hub = "the hub";

// Being in a room by its id is not enough: the page that belongs to it must be there and the
// loading page gone. Otherwise a screen still covered by loading would be taken for the arrival.
static bool IsIn(const std::string& place) {
    auto room = RoomSync::GetInstance();
    if (place == Hub)
        return !room->IsInRoom() && Node::FindInWorld("UIHome11") && !Node::FindInWorld("LoadView");
    return room->IsInRoom() && std::string(room->curroomid) == place &&
           Node::FindInWorld("UIRefreshScene") && !Node::FindInWorld("LoadView");
}

// -- The ways out -----------------------------------------------------------------------------------------------------

static void TapBack(Tour& tour, Two&, const std::string&) { LeaveRoom(tour); }

static void FollowCall(Tour& tour, Two&, const std::string& to) {
    JsonMessageMineList mia;
    mia.user_id = "1001";
    mia.title = "Mia";
    auto news = News(MyMessNewsFeedController::News, int(MyMessNewsFeedType::HaoYouYaoQingFangJian),
                     mia, "asks you to come");
    // The banner carries its target as JSON text. Both ids name the same room.
    news->extend =
        Json::Object({{"room_id", to}, {"room_id_origin", to}, {"room_name", "Over here"}}).Write();
    TouchBanner(tour, news);
}

static void ChooseAnother(Tour& tour, Two&, const std::string& to) {
    OpenRoomPage(tour, to);
    tour.Tap("joinBtn");
}

static void WalkThroughDoor(Tour& tour, Two& two, const std::string& to) {
    auto door = FindThing(tour, ComponentClass::JumpSceneSave)->Get<JumpSceneComponent>();
    // The door leads wherever its data says, so the target goes in before the trigger runs. The
    // event is called directly and does not depend on her walking into it.
    door->data->roomid = to;
    StandAt(door->ThisNode().PointToWorld({0.3f, 0, 1.5f}), door->ThisNode().Angles().y);
    two.Live(0.5);
    door->m_TriggerExtendComponent->ExecuteEvent(ComponentClass::JumpSceneSave);
}

static void BreakOffLoading(Tour& tour, Two&, const std::string&) {
    SetOut("lantern-lake"); // it is there in no time
    tour.Until(
        [] {
            // Looks for the button and taps it in the same step, again and again until a tap
            // succeeds. The page may be gone soon, so there is no pause between finding and
            // tapping.
            auto close = Node::FindInWorld("UGUI/UILayerGuide/LoadView/UILoad2/closeBtn");
            return close && engine::Touch::Tap(close);
        },
        "the loading page has no way out");
}

// Runs on both phones, because Exchange needs both: Milo gets Juno's id by it and sends her out,
// while she waits for the box and confirms it.
static void SentOut(Tour& tour, Two& two, const std::string&) {
    const std::string juno = two.Exchange("who has to go", OwnId());
    if (!two.isFirst) {
        Protos::UserBlackSync kick;
        kick.UserName = juno;
        return NetworkController::GetInstance()->SyncPushBlackSet(kick);
    }
    tour.Arrive("UGUI/UILayerGuide/Custom/Box/Sure");
    two.Live(0.5);
    tour.Tap("UGUI/UILayerGuide/Custom/Box/Sure");
}

// On somebody's page a line says where they are.
static void LookForMia(Tour& tour, Two& two, const std::string& to) {
    const std::string page =
        "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List/Viewport/Content/Page/";
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->DressLike("101"); // who has no look has no page
    mia->Enter(to);
    // Mia has to be in the room before her page is opened, since the line tapped there leads to
    // where she is.
    two.Expect("Mia is there", [=] { return mia->isIn; });
    SendMessage(GameCustomEvent::OPEN_OTHER_CARDVIEW, std::vector<Any>{mia->id});
    two.Live(1);
    tour.Tap("ZuoPing");
    two.Live(0.5);
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Arrive(page + "Who/Texts/Place", 30);
    two.Live(2);
    tour.Tap(page + "Who/Texts/Place");
    two.Live(0.5);
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    two.Expect("is where Mia is", [&] { return IsIn(to); }, 60);
}

// For so long that she is asked.
static void LoseLink(Tour& tour, Two& two, const std::string&) {
    const std::string home = "UGUI/UILayerSys/ReconnetView/UIReconnect/win/Box/Buttons/homeBtn";
    // The wrong address goes in before the link breaks, or the client could be linked again at
    // once and would not ask. The right one is put back at the end; without it she could not
    // return to the party.
    auto server = std::exchange(*Networker::address, "127.0.0.1:1");
    BreakLink();
    tour.Arrive(home, 40);
    two.Live(0.5);
    tour.Tap(home);
    *Networker::address = server;
}

// One row of the table: how it is called in pictures and meetings, where it ends, and what to do.
// With takesTwo, Milo's phone runs the function as well, at the same time as hers.
struct WayOut {
    const char* name;
    std::string to;
    void (*go)(Tour& tour, Two& two, const std::string& to);
    bool takesTwo = false;
};
// The names have to differ, as meetings and pictures are told apart by them. A room in a new row
// is visited by GoFresh without further work.
static const WayOut Ways[] = {
    {"from-a-page", "treetop-cinema", &LookForMia},
    {"a-lost-link", Hub, &LoseLink},
    {"back-button", Hub, &TapBack},
    {"a-friends-call", "moon-garden", &FollowCall},
    {"another-room", "playground", &ChooseAnother},
    {"a-portal", "snow-village", &WalkThroughDoor},
    {"loading-broken-off", Hub, &BreakOffLoading},
    {"sent-out", Hub, &SentOut, true},
};

// -- What is seen -----------------------------------------------------------------------------------------------------

using Looks = std::set<std::string>; // what shows, by its path

// Writes down the path of what shows, down to the given depth: for A/B/C and a depth of 2 these
// are "A" and "A/B". Nodes of one name in one place become a single entry, so their number is not
// compared.
static void Collect(const Node& above, const std::string& path, int depth, Looks& shown) {
    static const std::set<std::string_view> comesAndGoes = {"ScreenIcon", "OnlineRewardView",
                                                            "Vocies"}; // people's names
    for (const Node* node : above.Children()) {
        auto group = node->Get<engine::CanvasGroup>();
        // A hidden node takes all below it along, even children that are active themselves. A
        // group with an alpha of 0 counts as hidden too.
        if (!node->IsActive() || (group && group->Alpha() == 0) ||
            comesAndGoes.contains(node->Name()))
            continue;
        shown.insert(path + node->Name());
        if (depth > 1)
            Collect(*node, path + node->Name() + "/", depth - 1, shown);
    }
}

static Looks OwnScreen() {
    Looks shown;
    for (const char* layer : {"UGUI/UGUIRoot", "UGUI/UILayerPop"})
        Collect(*Node::FindInWorld(layer), "", 5, shown);
    return shown;
}

static Ref<SceneElement> Confetti(Tour& tour) {
    return FindThing(tour, ComponentClass::EffectBinderSave);
}
// Counts the particles in the air, so confetti still falling after the effect was stopped counts
// as flying.
static bool Flies(Tour& tour) {
    return std::ranges::any_of(Confetti(tour)->ThisNode().GetAllBelow<engine::Particles>(),
                               [](const auto& particles) { return particles->Count() > 0; });
}

// What Milo compares of Juno: all parts of her figure, down to 99 levels, which includes a thing
// in her hand. The confetti is not part of her, so it joins the set as a word of its own.
static Looks Others(Tour& tour, const Two& two) {
    Looks shown;
    for (const Node* part : two.Other()->ThisNode().Children()) // their names are new each time
        Collect(*part, "", 99, shown);
    if (Flies(tour))
        shown.insert("confetti");
    return shown;
}

// The first time it is a fresh arrival's.
static void Check(Tour& tour, const std::string& place, const std::string& when,
                  const Looks& shown) {
    // Lives on between the calls, one for each phone. emplace leaves an entry that is there
    // already untouched, so the first look remains the model and later ones do not replace it.
    static std::map<std::string, Looks> fresh;
    auto [known, isFirst] = fresh.emplace(place, shown);
    if (isFirst)
        return;
    // Names both directions: with A and B at first and B and C now, it becomes " +C -A", something
    // left over and something lost.
    std::string differs;
    for (const auto& node : shown)
        if (!known->second.contains(node))
            differs += " +" + node;
    for (const auto& node : known->second)
        if (!shown.contains(node))
            differs += " -" + node;
    if (!differs.empty())
        tour.Miss(Format("{0}, {1}:{2}", when, place, differs));
}

// -- The walk ---------------------------------------------------------------------------------------------------------

static std::string OpenParty(Tour& tour, Two& two) {
    std::string party;
    if (!two.isFirst) {
        // Milo gives the party. The reply writes into a local variable by reference, and Until
        // keeps the function waiting while it is still empty.
        SharedCall::Ask("room/roomPartyCreate",
                        {{"party_name", "Up here"}, {"scene_id", "rooftop"}},
                        Callback<Json>([&](const Json& reply) {
                            party = reply["room_info"]["room_id"].AsText();
                        }),
                        &SharedCall::Ignore);
        tour.Until([&] { return !party.empty(); }, "nobody can give a party");
    }
    // Both phones have to call this. Juno hands over an empty text and gets the id; Milo keeps the
    // one he has.
    const std::string told = two.Exchange("the party", party);
    return two.isFirst ? told : party;
}

static void ArriveAt(Tour& tour, Two& two, const std::string& place, const std::string& when) {
    two.Expect(when + ": is in " + place, [&] { return IsIn(place); }, 60);
    // Four seconds for what is still opening or fading after the arrival. A screen read too early
    // would differ by things that are merely on their way.
    two.Live(4);
    tour.Picture(when);
    Check(tour, place, when, OwnScreen());
}

// Sees the hub and the rooms of the table once, before any of the exits has been used. Rows that
// end in the hub are skipped, as it was recorded at the start.
static void GoFresh(Tour& tour, Two& two) {
    ArriveAt(tour, two, Hub, "fresh-hub");
    for (const WayOut& way : Ways)
        if (way.to != Hub) {
            SetOut(way.to);
            ArriveAt(tour, two, way.to, "fresh-" + way.to);
            LeaveRoom(tour);
        }
}

static void Celebrate(Tour& tour, Two& two) {
    FindThing(tour, ComponentClass::HoldObjectSave)->Get<HoldObjectComponent>()->Play();
    Confetti(tour)->Get<EffectBinderComponent>()->Play();
    two.Live(1);
}

void TourWaysOut(Tour& tour) {
    Two two(tour);
    const std::string party = OpenParty(tour, two);
    // Milo goes straight to the party and waits at the meeting there until Juno has been round all
    // the rooms.
    if (two.isFirst)
        GoFresh(tour, two);
    else
        GoTo(tour, party);
    two.Meet("the party begins");
    // Back to the party on both sides: Juno checks her screen under the id of the party, Milo her
    // figure under "Juno". The first call, "fresh", sets the model for both.
    auto come = [&](const std::string& when) {
        if (two.isFirst) {
            SetOut(party);
            ArriveAt(tour, two, party, when);
        } else {
            two.Expect(
                when + ": Juno is there", [&] { return two.Other() && !two.Other()->InLoading(); },
                90);
            two.Live(4);
            tour.Picture(when);
            Check(tour, "Juno", when, Others(tour, two));
        }
        two.Meet(when);
    };
    come("fresh");
    for (const WayOut& way : Ways) {
        const std::string name = way.name;
        if (two.isFirst)
            Celebrate(tour, two);
        else
            two.Expect(name + ": she celebrates", [&] {
                // Makes sure that Milo has seen both things. Had they not reached him, their
                // absence after her return would prove nothing.
                return Flies(tour) && !two.Other()->Get<PlayerSet>()->RetHoldString().empty();
            });
        // She may not leave before he has seen her celebrate, or he would wait for something that
        // is over.
        two.Meet(name + " is next");
        if (two.isFirst || way.takesTwo)
            way.go(tour, two, way.to);
        if (two.isFirst)
            ArriveAt(tour, two, way.to, "by-" + name);
        else
            two.Expect(name + ": she is gone", [&] { return !two.Other(); }, 90);
        // She sets out again after he has noticed that she is gone. If she came back sooner, he
        // could miss her absence and take the old figure for the new one.
        two.Meet(name);
        come("back-after-" + name);
    }
}
