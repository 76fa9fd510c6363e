// RoomDoors: the way into a room. Some aren't entered like others, since a game is played there. The game's area says in
// its Classes.cpp how one gets in:
//
//   RoomDoors::Add(MSceneType::SugarRun, MSceneType::SugarRun, &SugarGame::Enter);
#pragma once

#include "net/http/SharedCall.h"
#include "proto/records/MSceneType.h"

class RoomData;

class RoomDoors {
public:
    using Door = void (*)(const Shared<RoomData>& room, bool isReconnect);
    static void Add(MSceneType first, MSceneType last, Door door); // for all kinds between the two
    static Door Find(MSceneType type);                             // none: it is a room like others

    // Asks for what leads into a room or a home. Whoever is refused reads why, and stays where they are. Nothing comes of
    // it when they want to go elsewhere by then, or have gone.
    static void Ask(const std::string& path, const SharedCall::Form& form,
                    const SharedCall::Reading& open, const Callback<>& shut = {});
    static void Ask(const std::string& path, const SharedCall::Form& form,
                    const Callback<Json>& open, const Callback<>& shut = {});
    // For a question that comes before: whether they still want to go there, and nowhere else.
    static std::function<bool()> Wish();
    static void SetOut();                     // they are on their way
    static void SayShut(const Json& refusal); // null: nobody has answered
};
