// The tour through doors of the hub and of rooms, by taps only: games, a team, a voice, lessons, what there is to do at
// home, interests, and the people who are here now.
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/gfx/InputEvent.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "hub/team/PlayMateManager.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/Words.h"
#include "tour/building/HomeVisit.h"

// Goes through the hub and its rooms by the buttons that a user would tap. TourDoors strings its
// parts together in one session, each starting on the page where the last one ended, while
// TourShutDoors has room/roomData refused or broken off and checks that the reason is told. TapIn
// waits for a page and then taps a path below it, naming both if the path is missing; TapWords
// finds a button by the text on it. Whether a step worked is often read from shared objects such
// as RoomSync or PlayMateManager, and not from the page.
static void TapIn(Tour& tour, const char* page, const char* path) {
    tour.Arrive(page);
    auto node = Node::FindInWorld(page)->Find(path);
    tour.Expect(bool(node), std::string(page) + " has no " + path);
    tour.Tap(node);
}

static void TapWords(Tour& tour, const std::string& words) {
    Ref<engine::Button> button;
    // The search leaves what it found in button, for the tap after the wait. A label with the
    // right words but no button above it is passed over, so a heading of the same text doesn't end
    // the search.
    auto find = [&] {
        for (const auto& label : Node::FindBehaviours<engine::Label>())
            if (label->Text() == words)
                if ((button = label->ThisNode().GetAbove<engine::Button>()))
                    return true;
        return false;
    };
    tour.Until(find, "there is no \"" + words + "\"");
    tour.Tap(&button->ThisNode());
}

// Sends one wheel step at the middle of the node, turned into pixels because that is where the
// pointer's events are placed. One call is a single step of -1, so callers repeat it until enough
// has moved.
static void TurnWheel(const char* over) {
    const Ref<Node> node = Node::FindInWorld(over);
    engine::Pointers::Handle(
        {.kind = engine::InputEvent::Kind::Wheel,
         .position = engine::Canvas::ToPixel(*node, node->Rectangle().Area().Centre()),
         .wheel = {0, -1}});
}

static void FindGames(Tour& tour) {
    tour.Tap("homeBtn");
    tour.Arrive("roomitemobj(Clone)");
    tour.Picture("world");
    TapIn(tour, "roomitemobj(Clone)", "Head/All");
    tour.Arrive("AllNode");
    tour.Picture("games");
    tour.Tap("Back");
    auto rooms = [] {
        return Node::FindInWorld("roomitemallobj(Clone)")->Find("grid")->ChildCount();
    };
    const int before = rooms();
    // The condition turns the wheel itself each time it is asked, so the scrolling goes on until
    // the grid has grown. With 12 rooms before, the 13th ends it.
    auto turn = [&] {
        TurnWheel("ScrollRectNode");
        return rooms() > before;
    };
    tour.Until(turn, "the wheel brings no more rooms");
    // The wheel has left the list some way down, so it is put back to its start for the steps that
    // follow.
    Node::FindInWorld("ScrollRectNode")->Get<engine::ScrollView>()->SetOffset({});
}

static void FoundTeam(Tour& tour) {
    TapWords(tour, "Go together");
    tour.Arrive("UIplaymate");
    tour.Expect(bool(PlayMateManager::GetInstance()->GetTeamInfo()), "there is no team");
    tour.Picture("team");
    tour.Tap("closeBtn");
    // Closing the page has to give up the team as well, not just hide it.
    tour.Until([] { return !PlayMateManager::GetInstance()->GetTeamInfo(); }, "the team stays");
}

static void LookAtTasks(Tour& tour) {
    tour.Tap("btn_enter");
    tour.Arrive("node_more");
    tour.Picture("tasks");
    TapIn(tour, "lessons", "Go");
    tour.Picture("lessons");
    // The page of tasks has to lie open beneath the lessons still, since the next tap is in it.
    TapIn(tour, "startLearnGuider", "Panel/Box/Top/Back");
    TapIn(tour, "node_more", "home/Go");
    tour.Arrive("UIUserHomeTask");
    tour.Picture("at-home");
    tour.Tap("xiangdao");
    WaitForHome(tour);
    LeaveHome(tour);
}

// Somebody of the server's own, who says yes.
static void MeetPeople(Tour& tour) {
    tour.Tap("newhomeitem1");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 60);
    tour.Arrive("UIRefreshScene");
    tour.Tap("roleCount");
    tour.Picture("here-now");
    TapWords(tour, "Malik");
    tour.Arrive("ImageCard2View");
    tour.Picture("card");
    TapWords(tour, "High five");
    // Both waits go by the clip that one's own avatar plays: first the clap has to begin, then it
    // has to fall back to idle. Without the second wait the room would be left in the middle of
    // it.
    tour.Until([] { return OwnPlayer()->curClipname == "invertFront_ClapHand"; },
               "nobody answers a high five");
    tour.Picture("high-five");
    tour.Until([] { return OwnPlayer()->curClipname == "idle"; }, "it doesn't end");
    tour.Tap("return");
    LeaveRoom(tour);
}

void TourDoors(Tour& tour) {
    SignInAs(tour, "Dora");
    FindGames(tour);
    FoundTeam(tour);
    tour.Tap("huichengBtn");
    tour.Arrive("UINewMain");
    TapWords(tour, "Meet people");
    tour.Arrive("SoulMatch");
    tour.Tap("Stop");
    LookAtTasks(tour);
    tour.Tap("setBtn");
    tour.Arrive("OptionView");
    tour.Tap("You");
    tour.Tap("Interests");
    tour.Arrive("UIInterest");
    tour.Picture("interests");
    // The three pages lie over each other, so they are closed from the top down.
    TapIn(tour, "UIInterest", "Bar/Back");
    TapIn(tour, "OptionUserView", "Top/Back");
    TapIn(tour, "OptionView", "Top/Back");
    MeetPeople(tour);
}

// Whoever is refused reads why, and has what they tapped before them still.
void TourShutDoors(Tour& tour) {
    SignInAsJuno(tour);
    // Asks for one refusal of room/roomData, does the tap that needs it, and waits for the toast
    // to give exactly that reason. The trouble has to be set before the tap. Since the door's name
    // is part of the text, an old toast "No place at entry" can't pass for "No place at party".
    auto expectShut = [&](const char* door, const std::function<void()>& tap) {
        const std::string why = std::string("No place at ") + door;
        MakeTrouble("room/roomData", "refuse=500&times=1&message=" + why);
        tap();
        auto isSaid = [&] { return Words::OfToast() == why; };
        tour.Until(isSaid, std::string(door) + " stays shut without a word", 5);
        tour.Picture(door);
    };
    tour.Tap("UGUI/UGUIRoot/HomeView/UIHome11/Tabs/homeBtn");
    tour.Arrive("roomitemobj(Clone)");
    tour.Wait(1);
    expectShut("entry", [&] { TapWords(tour, "Moon garden"); });
    expectShut("party", [&] {
        TapWords(tour, "Parties");
        tour.Arrive("PartyView");
        tour.Tap("Number");
        tour.Type("70005");
        // A key press is made of both events; Enter confirms the number just typed.
        for (auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp})
            engine::Pointers::Handle({.kind = kind, .key = engine::Key::Enter});
    });
    TapIn(tour, "PartyView", "Top/Back");
    MakeTrouble("room/roomData", "break=1"); // as if nobody were there
    TapWords(tour, "Moon garden");
    // The question comes only after the client has given up on an answer, hence the far longer
    // wait.
    tour.Arrive("UGUI/UILayerGuide/NoAnswer", 120);
    tour.Wait(0.5);
    engine::Touch::Down({60, 60}); // beside the question
    engine::Touch::Up();
    tour.Picture("nobody-answers");
    // Takes the break away, as the refusals below need an answer to come back.
    MakeTrouble("room/roomData", "");
    tour.Tap("huichengBtn");
    tour.Arrive("newhomeitem1");
    expectShut("button", [&] { tour.Tap("newhomeitem1"); });
    tour.Tap("btn_enter");
    TapIn(tour, "lessons", "Go");
    const std::string page = "UGUI/UILayerPop/StartLearnGuiderView/startLearnGuider/Panel";
    tour.Arrive(page);
    // A question stands before a lesson, so agreeing to it belongs to the tap that is refused.
    expectShut("lesson", [&] {
        tour.Tap(page + "/Box/List/Viewport/Content/Item(Clone)/Go");
        tour.Arrive("hintbillboard");
        tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    });
    TapIn(tour, "startLearnGuider", "Panel/Box/Top/Back");
    tour.Tap("btn_back");
    // The button that was refused above has to lead in now: one refusal must not keep a door shut.
    tour.Tap("newhomeitem1");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 60);
    tour.Arrive("UIRefreshScene");
    LeaveRoom(tour);
}
