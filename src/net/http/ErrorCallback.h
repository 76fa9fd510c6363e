// ErrorCallback: tells the user when the game server refuses something.
#pragma once

namespace Protos {
struct Result;
}

class ErrorCallback {
public:
    static void Error(const Protos::Result& result, float seconds = 2); // nothing when it worked
};
