#include "games/singing/SongList.h"

#include <algorithm>
#include <ranges>
#include <set>

using Song = SongList::Song;
using Songs = SongList::Songs;

static auto SameAs(const Song& song) {
    return [&](const Song& one) { return one.UserId == song.UserId && one.SongID == song.SongID; };
}
static long TimesIn(const Songs& songs, const Song& song) {
    return std::ranges::count_if(songs, SameAs(song));
}
static bool HoldsAll(const Songs& all, const Songs& songs) {
    std::set<std::pair<std::string_view, std::string_view>> known;
    for (const Song& song : all)
        known.emplace(song.UserId, song.SongID);
    return std::ranges::all_of(
        songs, [&](const Song& one) { return known.contains({one.UserId, one.SongID}); });
}
static bool TakeOut(Songs& songs, const Song& song) { // one of them
    auto found = std::ranges::find_if(songs, SameAs(song));
    if (found == songs.end())
        return false;
    songs.erase(found);
    return true;
}

bool SongList::IsMine(std::size_t index) const {
    return index < songs_.size() && Is(songs_[index]);
}

// -- What the user does ----------------------------------------------------------------------------------------------------

void SongList::Add(const Song& song) {
    DropAbsent();
    songs_.push_back(song);
    waiting_.push_back(song);
    if (songs_.size() == 1)
        addedAt_ = world_.now();
}

bool SongList::Remove(std::size_t index) {
    if (index == 0 || !IsMine(index))
        return false;
    TakeOut(waiting_, songs_[index]);
    TakeOut(found_, songs_[index]);
    songs_.erase(songs_.begin() + long(index));
    return true;
}

bool SongList::MoveUp(std::size_t index) {
    if (index < 2 || !IsMine(index))
        return false;
    std::rotate(songs_.begin() + 1, songs_.begin() + long(index), songs_.begin() + long(index) + 1);
    return true;
}

void SongList::Begin() {
    sung_ = songs_.front();
    TakeOut(waiting_, *sung_);
    isFound_ = TakeOut(found_, *sung_);
}

bool SongList::DropFirst() {
    if (songs_.empty())
        return false;
    if (auto own = std::exchange(sung_, {}))
        TakeOut(songs_, *own);
    else {
        TakeOut(waiting_, songs_.front());
        songs_.erase(songs_.begin());
    }
    DropAbsent();
    return true;
}

bool SongList::GiveUp() {
    sung_ = {};
    waiting_ = found_ = {};
    const bool had = std::erase_if(songs_, [this](const Song& song) { return Is(song); }) > 0;
    return DropAbsent() || had;
}

bool SongList::DropAbsent() {
    auto next = std::ranges::find_if(
        songs_, [this](const Song& song) { return Is(song) || world_.isHere(song.UserId); });
    const bool hasAny = next != songs_.begin();
    songs_.erase(songs_.begin(), next);
    return hasAny;
}

// -- What others wrote -----------------------------------------------------------------------------------------------------

bool SongList::TakeOver(const Songs& list, From from) {
    const Songs before = std::exchange(songs_, list);
    if (from == From::Arrival) { // the user's songs from before a restart still wait
        constexpr int most = 20; // others could write thousands under the user's name
        std::ranges::copy(list | std::views::filter([this](const Song& song) { return Is(song); }) |
                              std::views::take(most),
                          std::back_inserter(found_));
        waiting_.insert(waiting_.end(), found_.begin(), found_.end());
    }
    if (WasSkipped(before) && !std::exchange(sung_, {}))
        TakeOut(waiting_, before.front());
    bool isMended = DropForgotten();
    isMended |= AddMissing();
    isMended |= KeepFirst(from);
    if (isMended)
        addedAt_ = world_.now();
    return isMended;
}

// Whether somebody has skipped the user's song: it was the first and is gone, while the others have only moved up. A
// new song may be missing only because others hadn't heard of it yet.
bool SongList::WasSkipped(const Songs& before) const {
    constexpr double longest = 2; // seconds that a list may be on its way
    return !before.empty() && world_.now() > addedAt_ + longest && Is(before.front()) &&
           TimesIn(songs_, before.front()) < TimesIn(before, before.front()) &&
           HoldsAll(before, songs_);
}

// Drops songs of the user that are over or taken back, but stand in a list that somebody wrote before hearing of it.
bool SongList::DropForgotten() {
    Songs own = waiting_;
    if (sung_)
        own.push_back(*sung_);
    return std::erase_if(songs_,
                         [&](const Song& song) { return Is(song) && !TakeOut(own, song); }) > 0;
}

bool SongList::AddMissing() {
    Songs there = songs_;
    if (sung_)
        TakeOut(there, *sung_);
    bool isMissing = false;
    for (const Song& own : waiting_)
        if (!TakeOut(there, own)) {
            songs_.push_back(own);
            isMissing = true;
        }
    return isMissing;
}

// Two may have begun at once. Both clients see it the same way: one goes on, and the other one is next.
bool SongList::KeepFirst(From from) {
    if (!sung_ || (!songs_.empty() && SameAs(*sung_)(songs_.front())))
        return false;
    TakeOut(songs_, *sung_);
    DropAbsent();
    const bool yields = !songs_.empty() && !IsMine(0) &&
                        (from == From::Return || songs_.front().UserId < sung_->UserId);
    songs_.insert(songs_.begin() + yields, *sung_);
    if (yields && isFound_)
        found_.push_back(*sung_);
    if (yields)
        waiting_.insert(waiting_.begin(), *std::exchange(sung_, {}));
    return true;
}
