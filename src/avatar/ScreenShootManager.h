// ScreenShootManager: photographs what a camera sees, without the pages before it, and keeps the look that is
// being edited as a suit with such a photo.
//
//   ScreenShootManager::GetInstance()->StartScreenShoot1("head.jpg", {x, y, 256, 256}, {this, &Page::OnHead});
#pragma once

#include "core/Singleton.h"

namespace engine {
class Camera;
class Texture;
} // namespace engine

class ScreenShootManager final : public Singleton<ScreenShootManager> {
    DESCRIBED(ScreenShootManager)
    using Picture = Ref<engine::Texture>;

    // Part of the screen, in pixels from its lower left corner; beyond its edges the photo repeats them.
    // The callbacks get the name as well.
    void StartScreenShoot(const std::string& name, Rect rect, // a JPEG file
                          const Callback<std::string, std::string>& completeAction);
    // Without a camera, what the main one sees; `level` times smaller.
    void StartScreenShoot1(const std::string& name, Rect rect,
                           const Callback<std::string, Picture>& completeAction,
                           const Ref<engine::Camera>& camera = {}, int level = 1);

    // What the editor's avatar wears, as a suit; the user is asked for its name.
    void AddCustomSuit(const Callback<>& completeCb);
    void SaveCustomSuit(const std::string& name, const Callback<>& completeCb);
    // Of a suit that couldn't be kept: whoever asks for the next name begins with it.
    const std::string& RefusedName() const { return refusedName_; }

private:
    Routine Take(Ref<engine::Camera> camera, Rect rect, Callback<Picture> done);

    std::string refusedName_;
};
