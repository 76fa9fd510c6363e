// Stillness: in a room where nobody has touched the screen or taken a step for some seconds, 30 pictures a second are
// enough for whatever else moves, and a battery lasts longer.
#pragma once

class Stillness {
public:
    // Asked in each frame, once all is in its place. True: the last picture can stay for this one.
    static bool KeepsPicture(double seconds);
};
