// FilmSongs: the songs that people lay under their films, and those that each of them likes.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

#include <algorithm>

// Lists the songs for films and remembers which of them an account likes. The likes are song ids
// in the account's "film_songs": Like rewrites that list, and Songs looks into it through Likes to
// mark and choose songs.
constexpr const char* Liked = "3"; // the kind for them

static bool Likes(const Account& user, const std::string& song) {
    return std::ranges::any_of(user.kept["film_songs"].Items(),
                               [&](const Json& liked) { return liked.AsText() == song; });
}

static Json Songs(const Question& question) {
    Json all = Answers::Read("circle/circleMusicList").value();
    Json songs = Json::Array();
    // Taken by value, because each song gets a mark that holds for this asker.
    for (Json song : all["music_list"]["list"].Items()) {
        bool isLiked = Likes(*question.account, song["music_id"].AsText());
        song.Set("is_collect", isLiked ? "1" : "0");
        // The liked songs are a kind across the others: a liked song of another kind shows up
        // under its own kind and under this one.
        if (question["music_type"] == Liked ? isLiked
                                            : question["music_type"] == song["music_type"].AsText())
            songs.Append(song);
    }
    return Json::Object({{"music_list", Json::Object({{"list", songs}})}});
}

static Json Like(const Question& question) {
    const std::string song = question["music_id"];
    Json liked = Json::Array();
    // The list is rebuilt without the song in either case, so liking it twice leaves one entry,
    // now at the end.
    for (const Json& other : question.account->kept["film_songs"].Items())
        if (other.AsText() != song)
            liked.Append(other);
    if (question["type"] == "1")
        liked.Append(song);
    question.account->kept.Set("film_songs", liked);
    return Json::Object();
}

const Answers::List filmSongAnswers = {{"circle/circleMusicList", &Songs},
                                       {"circle/circleMusicCollect", &Like}};
