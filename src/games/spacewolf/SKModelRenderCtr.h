// SKModelRenderCtr: one or two people as a picture, for the panels: copies of their avatars stand far above the ship, before
// a camera of their own. The template UI/SceneModule/SpaceKill/Portrait shows it.
#pragma once

#include "core/Singleton.h"

class SKUser;
namespace engine {
class RenderTexture;
}

class SKModelRenderCtr final : public CSingletion<SKModelRenderCtr> {
    DESCRIBED(SKModelRenderCtr)
    SKModelRenderCtr();

    // In place of who was there. `other` may be none; "" leaves them standing.
    void SetRenderModel(const Behaviour* panel, const Shared<SKUser>& one,
                        const Shared<SKUser>& other, const std::string& aniname);
    void ClearModel(const Behaviour* panel); // does nothing if another panel shows somebody by now
    void Reset(bool isdestory);
    const Ref<engine::RenderTexture>& Picture();
    const std::string& Absent() const { return absent_; } // has left the ship: nobody stands there
    Listeners<> changed;

private:
    void InitCamera();
    Ref<Node> Stand(const Shared<SKUser>& user, float aside, float angle,
                    const std::string& aniname);

    Ref<Node> cameraobj;
    Ref<engine::RenderTexture> renderTexture;
    Ref<Node> aiobj1, aiobj2;
    std::string absent_;
    bool isin = false;              // somebody is shown
    const Behaviour* by_ = nullptr; // the panel that asked for it
};
