// WatchMovieVideoMonoProxy: keeps the films of the room's screens on the server.
// Not in use yet: GetHostory, RefershVideo.
#pragma once

#include "components/screens/ScreenVideoSelect.h"
#include "core/world/Visit.h"
#include "net/http/PROTOCOLS.h"
#include "ui/mvc/BaseProxy.h"

class WatchMovieVideoMonoProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(WatchMovieVideoMonoProxy)
    using Film = Shared<AnimatorEditor::ScreenVideoSelect>;

    static constexpr const char* roomNet = "room/roomVideoNetwork";
    static constexpr const char* addRoomVideoNetwork = PROTOCOLS::addRoomVideoNetwork;

    // It gets its id before `added` is called.
    static void AddRoomVideoNetwork(const std::string& guid, const Film& film,
                                    const Callback<>& added, const Callback<>& refused);
    static void DeleteRoomVideoNetwork(const std::string& guid, const std::string& videoId);

    // What was seen on that screen.
    static void GetHostory(const std::string& guid, const Callback<List<Film>>& completed);
    static void RefershVideo(const std::string& guid, const Film& film);
    static inline PerVisit<Map<std::string, List<Film>>> historyVideos;

    // One of the server's lists.
    static List<Film> Read(const Json& videoList, int limit = 0);
};
