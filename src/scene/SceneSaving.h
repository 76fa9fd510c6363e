// SceneSaving: how an edited scene or home goes to the server. If that fails, the user reads it and can save again, since
// nothing of the editor's is gone.
#pragma once

#include "net/http/SharedCall.h"

namespace engine {
class Camera;
}
class savescenedata;

class SceneSaving {
public:
    // What the camera sees now as a JPEG for its cover; `taken` gets "" when there is none.
    static void TakeCover(const Ref<engine::Camera>& camera, const Callback<std::string>& taken);
    // `done` gets the address under which it is there, or "".
    static void SendCover(const std::string& jpeg, const Callback<std::string>& done);
    // What `about` says of it, without what it leaves open.
    static SharedCall::Form About(const savescenedata& about);
    enum class Asked { ByUser, ByClient }; // who reads that it failed, and who saves again anyway
    // `done` gets the reply, or null when it isn't saved.
    static void Send(const SharedCall::Form& form, const Callback<Json>& done,
                     Asked asked = Asked::ByUser);
};
