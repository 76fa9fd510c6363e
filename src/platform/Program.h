// Program: what runs the client: its window, a tour or a test.
#pragma once

class Program {
public:
    // Everything ends, and the client starts as if it had just been opened: nobody has to forget by themselves what
    // they know of a user who has signed out. It happens when this frame is over.
    // False for who runs a single template or a test: there is nothing to start.
    static bool StartAnew() { return startsAnew = isClient; }

    static bool IsPlayed() { return isPlayed; } // by people: neither a tour nor a test

private:
    friend class Host;
    static inline bool isClient = false, startsAnew = false, isPlayed = false;
};
