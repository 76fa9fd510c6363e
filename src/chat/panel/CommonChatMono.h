// CommonChatMono: the part of a room's chat panel that is about the room and its people.
#pragma once

class CommonChatMono final : public Behaviour {
    DESCRIBED(CommonChatMono)

    void OpenRoomInfo(bool open);
};
