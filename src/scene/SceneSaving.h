// SceneSaving: how an edited scene or home goes to the server. It is sent once; if that fails, the user reads it and can
// save again, since nothing of the editor's is gone.
#pragma once

#include "net/http/SharedCall.h"

class savescenedata;

class SceneSaving {
public:
    // A picture of it, as a JPEG; `done` gets the address under which it is there, or "".
    static void SendCover(const std::string& jpeg, const Callback<std::string>& done);
    // What `about` says of it, without what it leaves open.
    static SharedCall::Form About(const savescenedata& about);
    // `done` gets the reply, or null when it isn't saved.
    static void Send(const SharedCall::Form& form, const Callback<Json>& done);
};
