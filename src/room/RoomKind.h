// RoomKind: what a kind of room is like, and what is played there. Its area says so once, in its Classes.cpp. Everybody else
// asks, so a new game has nothing to add anywhere else:
//
//   RoomKind::Add(MSceneType::FPS, {.begin = &FPSGameMain::InitEntity, .lacks = RoomKind::NotInMatches});
//   if (RoomSync::GetInstance()->Kind().isAlone)
//
// A kind of which nobody says anything is a place where people walk about and meet.
#pragma once

#include "proto/records/MSceneType.h"
#include "ui/stack/RoomButtons.h"

class GameBase;
class RoomData;

struct RoomKind {
    // -- The way in --------------------------------------------------------------------------------------------------
    // Leads in. Without it the room's own scene is built, and the avatar stands there.
    void (*enter)(const Shared<RoomData>& room, bool isBack) = nullptr;
    bool isPage = false; // there is only a page, over the place where the user is, which goes on
    // From there on: joins the room, opens its page, and begins the game.
    void (*comeIn)(const Shared<RoomData>& room) = nullptr;
    // Only begins what is played there: the room is joined and its page opens as elsewhere. `things` has what was built.
    void (*begin)(const Shared<RoomData>& room, const Ref<Node>& things) = nullptr;

    Ref<GameBase> (*game)() = nullptr;  // for GameProcedure, which runs it
    bool isCourse = false;              // to run over: nobody may bring a vehicle
    const char* robots = "RobotUiTest"; // the template of its RobotPanel

    // -- The page over it --------------------------------------------------------------------------------------------
    int lacks = 0; // of RoomButtons
    static constexpr int NotInGames =
        RoomButtons::Bag | RoomButtons::Settings | RoomButtons::Record;
    static constexpr int NotInMatches = NotInGames | RoomButtons::Moves | RoomButtons::Turn;

    // -- People ------------------------------------------------------------------------------------------------------
    bool isAlone = false; // nobody can be invited there
    enum People {
        Absent, // everybody only looks at the scene, and meets nobody
        Free,   // they arrive near the entrance, and as many are drawn as the phone can
        Drawn,  // the game says who is drawn
        Placed, // the game also says where they arrive
        Moved   // the game also tells the others where they are
    };
    People people = Free;
    bool hasCards = true; // a tap on somebody opens their card

    // -- A lost link -------------------------------------------------------------------------------------------------
    enum Back {
        Anew,     // the user enters the room once more
        Restored, // their game goes on
        Never     // it is over for them: the others play on
    };
    Back back = Anew;
    const char* offer = nullptr; // asks who comes back later whether they want to play on

    // -- All of them -------------------------------------------------------------------------------------------------
    static void Add(MSceneType type, const RoomKind& kind) { Add(type, type, kind); }
    static void Add(MSceneType first, MSceneType last, const RoomKind& kind); // all between them
    static const RoomKind& Of(MSceneType type);
    static const RoomKind& Of(const RoomData& room);
    bool operator==(const RoomKind&) const = default;
};
