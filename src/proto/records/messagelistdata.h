// messagelistdata: what somebody wrote into the guestbook of a scene.
#pragma once

class MasterData;

class messagelistdata : public Record {
    DESCRIBED(messagelistdata)

    Text message_id, message_content;
    Text create_time; // to be shown as it is
    Shared<MasterData> master;
    int can_del = 0; // 1: the reader may delete it, or have it first
};
