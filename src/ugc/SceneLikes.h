// SceneLikes: the user likes a scene, or no longer: on its page, by a thing in the room, at a home's board. Whoever shows it
// hears of it once the server has agreed.
#pragma once

#include "core/events/Watcher.h"

struct SceneLikes {
    // Both tell the scene's id, and how many like it, or 1 (the user does) and 2.
    static constexpr Event<std::string, int> refresh_main_dianzan{"refresh_main_dianzan"};
    static constexpr Event<std::string, int> dianzan_or_Undianzan{"dianzan_or_Undianzan"};

    // Hears whether the user likes it now, and says how many do.
    using Keep = std::function<int(bool likes)>;
    static void Set(const std::string& scene, bool likes, const Keep& keep,
                    const Callback<>& refused = {});
    // In an answer with a list of rooms: it may be from before what the user has done since.
    template <class Room>
    static void CatchUp(const List<Shared<Room>>& rooms) {
        for (const auto& room : rooms)
            room->zan_num = Now(room->scene_id, room->zan_num);
    }

private:
    static int Now(const std::string& scene, int told);
};
