// HomeLandController: photos and films of one's land: a panel with filters takes the place of the room's buttons, and
// what is taken there goes into the user's album.
#pragma once

#include "core/Singleton.h"
#include "engine/draw/Effects.h"

namespace engine {
class Texture;
}

class HomeLandController final : public Singleton<HomeLandController> {
    DESCRIBED(HomeLandController)

    // -- The panel ---------------------------------------------------------------------------------------------
    void ScreenShot(); // opens it
    void SetMaterial(const Ref<engine::Texture>& texture2D);
    void CloseFilter(); // and with it the panel

    // -- Into the album ----------------------------------------------------------------------------------------
    void TakeScreenshot();
    void ScreenRecording(bool isstart);

private:
    void StopRecording(const std::string& m_resultPath, const std::string& film);

    Shared<engine::ColourLookup> colorLookup; // the scene's; none without one
    std::string videoScreenShootData;         // the first picture of the film that is being taken
    int films_ = 0;                           // counts them, so that a late picture is known
};
