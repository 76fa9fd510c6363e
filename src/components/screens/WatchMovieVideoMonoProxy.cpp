/*
 * Asks the server to add, delete and list the films of a room's screens; each request names the
 * room and the screen's guid. Read turns the server's lists into films. GetHostory keeps what it
 * got in historyVideos, one list for each guid, and answers from there the next time. An empty
 * guid sends no request.
 */
#include "components/screens/WatchMovieVideoMonoProxy.h"

#include "net/http/SharedCall.h"
#include "room/RoomSync.h"

DESCRIBE(WatchMovieVideoMonoProxy, brask::uikit::BaseProxy)

using AnimatorEditor::ScreenVideoSelect;

static std::string Room() { return RoomSync::GetInstance()->curroomid; }

List<WatchMovieVideoMonoProxy::Film> WatchMovieVideoMonoProxy::Read(const Json& videoList,
                                                                    int limit) {
    List<Film> films;
    for (const Json& item : videoList.Items()) {
        auto film = Create<ScreenVideoSelect>();
        film->videoId = item["video_id"].AsText();
        film->videoName = item["video_name"].AsText();
        film->video_url = item["video_url"].AsText();
        film->video_img = item["video_icon"].AsText();
        // The names cross over here: the server's video_direction becomes video_type, and its
        // video_type the number `type`. AddRoomVideoNetwork crosses them back.
        film->video_type = item["video_direction"].AsText();
        film->type = item["video_type"].AsInt();
        film->videoLimit = limit;
        films.push_back(film);
    }
    return films;
}

// The id is written into the caller's own film, which `done` keeps alive until the answer;
// DeleteRoomVideoNetwork needs that id. With an empty guid neither callback is called.
void WatchMovieVideoMonoProxy::AddRoomVideoNetwork(const std::string& guid, const Film& film,
                                                   const Callback<>& added,
                                                   const Callback<>& refused) {
    if (guid.empty())
        return;
    auto done = [=](const Json& reply) {
        film->videoId = reply["video_data"]["video_id"].AsText();
        added();
    };
    // Without an answer neither callback runs, so a caller mustn't count on hearing one of them.
    auto failed = [refused](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        if (!refusal.IsNull()) // without an answer the server may have added it
            refused();
    };
    SharedCall::Ask(addRoomVideoNetwork,
                    {{"room_id", Room()},
                     {"guid", guid},
                     {"video_url", film->video_url},
                     {"video_name", film->videoName.empty() ? ScreenVideoSelect::Unnamed
                                                            : std::string(film->videoName)},
                     {"video_type", film->type},
                     {"video_direction", film->video_type}},
                    done, Callback<Json>(failed));
}

// A film that has no id yet is left alone. Both answers are ignored, so the caller doesn't learn
// how it ended.
void WatchMovieVideoMonoProxy::DeleteRoomVideoNetwork(const std::string& guid,
                                                      const std::string& videoId) {
    if (!guid.empty() && !Room().empty() && !videoId.empty())
        SharedCall::Ask("room/deleteRoomVideoNetwork",
                        {{"room_id", Room()}, {"guid", guid}, {"video_id", videoId}},
                        {&SharedCall::Ignore}, {&SharedCall::Ignore}, Asking::Quiet);
}

void WatchMovieVideoMonoProxy::GetHostory(const std::string& guid,
                                          const Callback<List<Film>>& completed) {
    if (guid.empty())
        return;
    // `completed` may run at once, before this returns, or later with the reply.
    if (const auto* known = historyVideos->Get(guid))
        return completed(*known);
    SharedCall::Ask(roomNet, {{"room_id", Room()}, {"guid", guid}},
                    [=](const Json& reply) {
                        const auto& screens = reply["list"].Items();
                        // Nothing is stored for an empty reply, so the next call asks again. Of
                        // several screens the first one counts.
                        if (screens.empty())
                            return;
                        (*historyVideos)[guid] = Read(screens.front()["video_list"]);
                        completed((*historyVideos)[guid]);
                    },
                    {&SharedCall::Ignore});
}

void WatchMovieVideoMonoProxy::RefershVideo(const std::string& guid, const Film& film) {
    // Without a list from GetHostory nothing is added, or this one film would later pass for the
    // whole history.
    auto* known = historyVideos->Get(guid);
    if (known && std::ranges::none_of(
                     *known, [&](const Film& one) { return one->video_url == film->video_url; }))
        known->push_back(film);
}
