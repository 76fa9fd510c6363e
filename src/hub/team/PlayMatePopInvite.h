// PlayMatePopInvite: an invitation into a team, as it travels with a chat message.
#pragma once

#include <cstdint>

class PlayMatePopInvite : public Record {
    DESCRIBED(PlayMatePopInvite)

    std::uint64_t TeamId = 0;
    Text RoomId;
    std::uint32_t RoomType = 0;
    Text SceneId, SceneName, SceneIcon;
    Text userNickName;       // who invites
    int num = 0, numMax = 0; // how many they were then, and may be

    // Not sent: what the card's buttons do.
    Callback<> confirmAction, cancelAction;
};
