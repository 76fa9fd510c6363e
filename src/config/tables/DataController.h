// DataController: numbers and switches of the game that the server sets with each login.
//
//   speed = DataController::CustomArg->WalkMoveSpeed;
#pragma once

#include "core/events/Watcher.h"

class DataController {
public:
    // The server's names for them stand in the description. Before the first login these values hold.
    struct Arguments final : Record {
        DESCRIBED(Arguments)

        // The user's own player.
        float WalkMoveSpeed = 2, RunMoveSpeed = 3, AcceleratedSpeed = 1;
        float RotateOffset = 8.5f;
        float HuatiMoveSpeed = 10;               // on slides
        float WalkAniSpeed = 1, RunAniSpeed = 1; // also of others
        float IdleToWalkBlend = 0.2f, IdleToRunBlend = 0.2f, WalkToRunBlend = 0.2f; // in seconds
        float WalkToIdleBlend = 0.2f, RunToIdleBlend = 0.2f, RunToWalkBlend = 0.2f;

        // The camera behind him.
        float CameraTurnRotate = 1.5f, CameraTurnRotate_X = 0.05f, CameraTurnRotate_Y = 0.05f;
        float CameraScaleArg = 1;
        float downlimitangle = 10, uplimitangle = 50; // how far it tilts, in degrees

        Text tcp_server_host;         // of the socket server, "host:port"
        int tcp_sync_pre_second = 10; // positions sent in a second

        // What it takes to enter scenes.
        int EnterHomeNumber = 1; // follows
        bool tl_open = false;    // stamina
        int tl_max = 100, tl_recovery_each_time = 100, tl_recovery_each_num = 100;

        bool EnableScenesettingBtn = false; // the scene editor can write to the server's settings
        float longPressTime = 2;            // seconds
        Text ulmora_channel_link = "";      // the players' channel elsewhere
        Text share_website = "";
        Json team_default_room_info = ""; // the room that teams join by default
    };
    static inline PerWorld<Arguments> CustomArg;
    static constexpr bool IsIpv6 = false; // of the socket

    static void GameInfo(const Json& appsetting);
    static Result<void> SetCfg(const Json& jsonData); // the designers' tables
    // On Watcher: these have been read. Features take those that only they know.
    static constexpr Event<Json> TablesRead{"DataController.TablesRead"};
};
