// SongList: the songs that wait in a room, as one of its clients knows them. Each client has the whole list and writes it
// whole, and all go by the same rules:
//
// - Whose song is the first sings. Whoever is through takes it off, and hands the turn on.
// - Songs of people who have left fall away as soon as they would be next.
// - Everybody looks after their own songs: what two wrote at the same moment comes together again.
//
// SongQueue tells the others, and plays the music.
#pragma once

#include "proto/clients.pb.h"

#include <optional>

class SongList {
public:
    using Song = Protos::PointSingData;
    using Songs = std::vector<Song>;
    struct World {
        std::function<std::string()> me;
        std::function<bool(const std::string& userId)> isHere; // of others
        std::function<double()> now;                           // in seconds
    };
    explicit SongList(World world) : world_(std::move(world)) {}

    const Songs& All() const { return songs_; }
    const std::optional<Song>& Sung() const { return sung_; } // the user's, while they are at it
    bool IsMine(std::size_t index) const;                     // false when there is no such song
    bool IsMyTurn() const { return !sung_ && IsMine(0); }
    // The sung one stood there under the user's name when they came, which others can write.
    bool IsFound() const { return isFound_; }

    // -- What the user does. False: nothing has changed -----------------------------------------------------------
    void Add(const Song& song);
    bool Remove(std::size_t index); // one of theirs that waits
    bool MoveUp(std::size_t index); // it is next
    void Begin();                   // it's their turn
    bool DropFirst();               // it is over, or nobody wants to hear it
    bool GiveUp();                  // takes back all of the user's
    bool DropAbsent();              // the first ones, if who sings them isn't here

    // -- What others wrote. True: they are missing something, and the list has to be written again ----------------------
    enum class From { Others, Arrival, Return }; // Return: the user had no link
    bool TakeOver(const Songs& list, From from);
    void Forget() { songs_ = waiting_ = found_ = {}; }

private:
    bool Is(const Song& song) const { return song.UserId == world_.me(); }
    bool WasSkipped(const Songs& before) const;
    bool DropForgotten();
    bool AddMissing();
    bool KeepFirst(From from);

    World world_;
    Songs songs_;
    Songs waiting_; // the user's own
    Songs found_;   // the user's songs that were in the list before they came
    bool isFound_ = false;
    std::optional<Song> sung_;
    double addedAt_ = 0; // the user's first song; not everybody knew it then
};
