// PlayMateManager: the user's team, which goes from room to room together.
#pragma once

#include "core/Singleton.h"

class PlayMateManager final : public Singleton<PlayMateManager> {
    DESCRIBED(PlayMateManager)

    // What was written to the world, and to the team; see WorldText.
    void WorldChat(const std::string& content);
    void TeamChat(const std::string& content);
};
