// SongChannel: the way to the library of songs, which gives them only to who is in a channel. Each page that plays some
// has one. The next page may be on its way in while the last one closes.
#pragma once

class SongChannel {
public:
    void Enter(const Callback<bool>& joined, bool isload);
    void Leave(); // does nothing if somebody else has entered since

private:
    int number_ = 0; // 0: never entered
};
