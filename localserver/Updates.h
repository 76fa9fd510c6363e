// Updates: the resource packages that clients bring up to date at their start, packed as they are asked for
// from content/, or from another folder: localserver --content FOLDER. What can go wrong with them:
//
//   curl "$(cat build/local/address)/trouble/updates?rate=200000"   bytes a second
//   ...?break=3    the third bundle from now on breaks off, and all after it
//   ...?damage=1   the next bundle comes with another byte
//   ...?           all is well again
#pragma once

namespace httplib {
class Server;
}

class Updates {
public:
    static void ServeFrom(const std::string& folder);
    // Writes them into a folder, for a real content server.
    static Result<void> WriteTo(const std::string& folder);
    // Takes the addresses that are its own.
    static void Answer(httplib::Server& server);
};
