// HomeLandController: photos and films of one's land: a panel with filters takes the place of the room's buttons, and
// what is taken there goes into the user's album.
// Not in use yet: ScreenRecording.
#pragma once

#include "core/Singleton.h"

namespace engine {
class Texture;
class Volume;
} // namespace engine

class HomeLandController final : public Singleton<HomeLandController> {
    DESCRIBED(HomeLandController)

    // -- The panel ---------------------------------------------------------------------------------------------
    void ScreenShot(); // opens it
    void SetMaterial(const Ref<engine::Texture>& texture2D);
    void CloseFilter(); // and with it the panel; also when the room is left

    // -- Into the album ----------------------------------------------------------------------------------------
    void TakeScreenshot();
    void ScreenRecording(bool isstart);

private:
    // The next film may have begun by the time that one is finished.
    struct Cover final : Record {
        std::string picture; // the film's first
    };
    static void StopRecording(const std::string& m_resultPath, const std::string& film,
                              const Cover& cover);

    Ref<engine::Volume> colorLookup;    // while the panel is open
    Shared<Cover> videoScreenShootData; // of the one that is being taken
};
