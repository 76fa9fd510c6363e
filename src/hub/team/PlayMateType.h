// PlayMateType: the events of the teams that play together.
#pragma once

#include "core/events/Watcher.h"

class JsonChatDataList;

struct PlayMateType {
    static constexpr Event<> PM_UpdateTeamData_User{
        "PM_UpdateTeamData_User"}; // who is in it, and who leads
    static constexpr Event<> PM_UpdateTeamData_Scene{
        "PM_UpdateTeamData_Scene"}; // where it wants to go
    static constexpr Event<std::string> PM_ChatWorld{"PM_ChatWorld"},
        PM_ChatTeam{"PM_ChatTeam"}; // see WorldText
    static constexpr Event<std::string> PM_Pop_Invite{
        "PM_Pop_Invite"}; // a PlayMatePopInvite as JSON
    static constexpr Event<Shared<JsonChatDataList>> PM_WolrdChat_Recruit{
        "PM_WolrdChat_Recruit"}; // the user's own
    static constexpr Event<std::string> PM_InputFieldEndEdit{
        "PM_InputFieldEndEdit"}; // rooms are searched
    static constexpr Event<> PM_TeamBackRequest{
        "PM_TeamBackRequest"};                                   // the user is back at the hub
    static constexpr Event<> PM_RECONNECT_OK{"PM_RECONNECT_OK"}; // logged in at the game server
    static constexpr Event<bool> PM_CLOSE{"PM_CLOSE"};           // the team's page hides
};
