// PlayMatePopInvite: an invitation into a team, as it travels with a chat message.
#pragma once

#include <cstdint>

class JsonChatDataList;

class PlayMatePopInvite : public Record {
    DESCRIBED(PlayMatePopInvite)

    std::uint64_t TeamId = 0;
    Text RoomId;
    std::uint32_t RoomType = 0;
    Text SceneId, SceneName, SceneIcon;
    Text userNickName;       // who invites
    int num = 0, numMax = 0; // how many they were then, and may be

    // Not part of the text: who sent it, which only the server knows, and what the card's buttons do.
    Text userId;
    Callback<> confirmAction, cancelAction;

    static std::string TextIn(const JsonChatDataList& message);     // the text for PM_Pop_Invite
    static Shared<PlayMatePopInvite> Read(const std::string& text); // null when it can't be read
};
