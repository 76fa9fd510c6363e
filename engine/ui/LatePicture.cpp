/*
 * Asks for its sprite by name on creation and sets it once found; a failure is only logged, and
 * the picture goes on without that sprite.
 */
#include "engine/ui/LatePicture.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"

namespace engine {

DESCRIBE(LatePicture, Picture, FIELDS(name_))

void LatePicture::Created() {
    Picture::Created();
    FindSpriteLater(name_, {this, [this](const Result<Ref<engine::Sprite>>& found) {
                                if (found)
                                    SetSprite(*found);
                                else
                                    Log::Error(found.error());
                            }});
}

} // namespace engine
