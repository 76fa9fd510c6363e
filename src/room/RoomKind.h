// RoomKind: what a kind of room is like, and what is played there. Its area says so once, in its Classes.cpp. Everybody else
// asks, so a new game has nothing to add anywhere else:
//
//   RoomKind::Add(MSceneType::FPS, {.begin = &FPSGameMain::InitEntity, .lacks = RoomKind::NotInMatches});
//   if (RoomSync::GetInstance()->Kind().hasTop)
//
// A kind of which nobody says anything is a place where people walk about and meet.
#pragma once

#include "proto/records/MSceneType.h"
#include "ui/stack/RoomButtons.h"

class GameBase;
class RoomData;

struct RoomKind {
    // -- The way in ----------------------------------------------------------------------------------------------
    // Leads in. Without it the room's own scene is built, and the user stands there.
    void (*enter)(const Shared<RoomData>& room, bool isBack) = nullptr;
    bool isPage = false;    // there is only a page, over the place where the user is, which goes on
    bool isUpright = false; // the screen isn't turned for its scene

    // -- What is played there --------------------------------------------------------------------------------------
    // Begins it: the room's scene stands. `things` has what was built there, if anything.
    void (*begin)(const Shared<RoomData>& room, const Ref<Node>& things) = nullptr;
    bool joinsItself = false; // `begin` asks the server to let the user in, or back into their game
    bool opensItself = false; // and opens the room's page
    bool isBare = false;      // nothing is built in a bundle that has no light maps
    bool hasAvatar = true;    // false: everybody is alone there, and only looks

    Ref<GameBase> (*game)() = nullptr; // for GameProcedure, which runs it
    bool isCourse = false;             // to run over: nobody may bring a vehicle
    bool hasOwnTimelines = false;      // which the game plays

    // -- The page over it ------------------------------------------------------------------------------------------
    int lacks = 0;             // of RoomButtons
    bool hasTop = false;       // the game's own page has the top of the screen
    bool hidesRewards = false; // those for being online. All kinds after SugarRun do
    static constexpr int NotInGames =
        RoomButtons::Bag | RoomButtons::Settings | RoomButtons::Record;
    static constexpr int NotInMatches = NotInGames | RoomButtons::Moves | RoomButtons::Turn;

    // -- People ----------------------------------------------------------------------------------------------------
    bool isAlone = false;     // nobody can be invited there
    bool listsVoices = true;  // the list of people says who talks
    bool showsHidden = false; // people whom the user has switched off play along
    bool drawsPeople = false; // the game says who is drawn; elsewhere only as many as the phone can
    bool placesPeople = false; // and where they arrive; elsewhere that is near the entrance
    bool movesPeople = false;  // and tells the others where they are

    // -- A lost link -----------------------------------------------------------------------------------------------
    enum class Back {
        Anew,     // the user enters the room once more
        Restored, // their game goes on
        Offered,  // that, too, and who comes back later is asked whether they want to
        Never     // it is over for them: the others play on
    };
    Back back = Back::Anew;
    const char* offer = nullptr; // what they are asked; without it the same as for any game
    bool IsRestored() const { return back == Back::Restored || back == Back::Offered; }

    // -- All of them -----------------------------------------------------------------------------------------------
    static void Add(MSceneType type, const RoomKind& kind) { Add(type, type, kind); }
    static void Add(MSceneType first, MSceneType last, const RoomKind& kind); // all between them
    static const RoomKind& Of(MSceneType type);
    static const RoomKind& Of(const RoomData& room);
};
