// RoomDoors: the one way into rooms. Whoever leads there names the room, and more if they know it:
//
//   RoomDoors::Enter(room->room_id);
//   RoomDoors::Enter(room, {.scene = scene, .info = info});
//
// Rooms aren't all entered alike: in some a game is played, others are only a page. Their RoomKind says so.
#pragma once

#include "core/events/Watcher.h"
#include "net/http/SharedCall.h"

class CustomSceneInfo;
class CustomScenesData;
class RoomData;

// Known for as long as the visit lasts.
struct RoomWay {
    int from = 1;         // for analytics: 2 is another room
    int index = 0;        // 0: the hub's pages close; 3: its friends' list opens again at the end
    std::string line{};   // the very one of several rooms
    bool isBack = false;  // into a game that went on
    Callback<> left{};    // what the user has left is gone
    Callback<> covered{}; // the loading page lies over everything
    Shared<CustomScenesData> scene{}; // this and the next where they are known already
    Shared<CustomSceneInfo> info{};
};

class RoomDoors {
public:
    // -- In ------------------------------------------------------------------------------------------------------
    using Way = RoomWay;
    // Asks whoever would lose something, and leaves where the user is. Who is refused reads why, and stays there.
    static void Enter(const Shared<RoomData>& room, const Way& way = {});
    static void Enter(const std::string& roomId, const Way& way = {}); // asks for it first
    static const Way& Now();
    // For guests, as the owner comes in: they enter anew if the scene was changed meanwhile.
    static void EnterIfChanged(const Shared<RoomData>& room);
    // Nothing can hold the user back any more.
    static constexpr Event<Shared<RoomData>> Opens{"RoomDoorOpens"};

    // -- What leads in -------------------------------------------------------------------------------------------
    enum class Kind { // of several that do, the first is taken
        Scripted,
        Game, // by its RoomKind, like a page
        Bundle,
        Page,    // lies over the place where the user is, which goes on
        Document // leads into every room
    };
    struct Door {
        Kind kind;
        std::function<bool(const RoomData&)> leads;
        void (*open)(const Shared<RoomData>& room, bool isBack);
    };
    static void Add(const Door& door); // for another way to build scenes
    static Door Find(const RoomData& room);
    static bool KeepsOut(const Shared<CustomSceneInfo>& info); // tells the user for how long

    // -- Questions that lead somewhere -------------------------------------------------------------------------------
    // Asks for what leads into a room or a home. Whoever is refused reads why, and stays where they are. Nothing comes of
    // it when they want to go elsewhere by then, or have gone.
    static void Ask(const std::string& path, const SharedCall::Form& form,
                    const SharedCall::Reading& open, const Callback<>& shut = {});
    static void Ask(const std::string& path, const SharedCall::Form& form,
                    const Callback<Json>& open, const Callback<>& shut = {});
    // The user has chosen where to go: whether they still want to go there, and nowhere else.
    static std::function<bool()> Wish();
    // Whether the user has chosen nowhere else since. Unlike a wish of theirs it calls off none.
    static std::function<bool()> Still();
    // For an answer that opens something: nothing, once they have set out for somewhere else.
    template <class... A>
    static Callback<A...> IfStill(const Callback<A...>& then) {
        return [then, isStill = Still()](const A&... answer) {
            if (isStill())
                then(answer...);
        };
    }
    static void SetOut(); // the user goes to something that is no room
    // They went to another of the hub's pages. A room that they wait for, with their team, say, still takes them in.
    static void TurnPage();
    static void SayShut(const Json& refusal); // null: nobody has answered
    // The user has been refused, and nobody has said where they are to be now.
    static constexpr Event<> Shut{"RoomDoorShut"};
};
