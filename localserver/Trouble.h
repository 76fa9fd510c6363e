// Trouble: what was told to go wrong, so that failures get tried. By hand, with ./play running:
//
//   curl -d refuse=110143 $(cat build/local/address)/trouble/bag/bagUse
//   curl -d delay=3 ...             answers that late
//   curl -d late=3 ...              the same, but with what was true when it was asked
//   curl -d break=1 -d times=2 ...  breaks off in the middle, twice
//   curl -d lose=1 ...              does what it is asked for, and then breaks off
//   curl -d damage=1 ...            a file comes with another byte
//   curl -d rate=50000 ...          or slowly, in bytes a second
//   curl -d '' ...                  all is well again
//
// The path "any" is whatever is asked for. Its answers can be lost, every tenth, say:
//
//   curl -d lose=1 -d every=10 $(cat build/local/address)/trouble/any
//
// The path "payment/push" is the message to who has paid: it can come late or be lost.
// The path "rooms/1001" is the link of that user to the game server, which can only break. With a delay of "rooms", clients
// may be silent for so much longer before they count as gone. "server" is all of it:
//
//   curl -d delay=5 ...             falls over, and is there again after so many seconds, with nobody in its rooms
//
// And the residents, who are calm in walks and tests, do something about everybody, so many times as fast as with ./play:
//
//   curl -d rate=5 $(cat build/local/address)/trouble/people
//
// What people send in games is refused by the name of its message, and "games" makes all of them hurry, or wait:
//
//   curl -d refuse=7 $(cat build/local/address)/trouble/rooms/EStageCrossRequest
//   curl -d lose=1 .../trouble/rooms/STaskCompleteRequest  is done, but never answered
//   curl -d rate=5 $(cat build/local/address)/trouble/games
//   curl -d break=1 .../trouble/games          their time stands still
//   curl -d delay=5 -d times=1 .../trouble/games/wait  or for so long
//   curl -d delay=5 .../trouble/games/loading  clients have so long to load a stage, in place of 30 seconds
#pragma once

#include <map>
#include <mutex>

struct Trouble {
    std::string refuse, message; // the code; "" for none
    double delay = 0, late = 0;  // seconds before and after the answer is worked out
    bool breaks = false, loses = false, damages = false;
    int rate = 0;  // 0: as fast as it goes
    int times = 0; // 0: until told otherwise
    int every = 0; // 3: each third one meets it
    int met = 0;   // since then

    static void Make(const std::string& path, const std::map<std::string, std::string>& form);
    static double TakeOutage(); // of the server, in seconds; 0 when there is to be none
    static Trouble Meets(const std::string& path); // what whoever asks for this path now runs into
};
