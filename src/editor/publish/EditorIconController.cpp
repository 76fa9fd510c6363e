/*
 * Shows a photo in a movable frame, cuts a square from it and passes that on as a JPEG, then asks
 * for the page to be closed.
 */
#include "editor/publish/EditorIconController.h"

#include "engine/gfx/Texture.h"
#include "social/settings/PhotoFrame.h"

DESCRIBE(EditorIconForm, MoxForm, FIELDS(rectpan), METHODS(Apply, OnClickClose))
DESCRIBE(EditorIconView, FormView)
DESCRIBE(EditorIconController, PageController)

// -- The page --------------------------------------------------------------------------------------------------------

void EditorIconForm::ShowTexture(const Ref<engine::Texture>& texture,
                                 const Callback<std::string>& done) {
    rectpan->SetZoom(0);
    rectpan->Centre();
    rectpan->Show(texture);
    // The form owns the photo it shows; the former one is destroyed only once the frame has the
    // new one.
    Destroy(std::exchange(photo_, texture));
    getrescomplete = done;
}

void EditorIconForm::Apply() {
    constexpr int side = 938;
    auto jpeg = rectpan->Cut(side).ToJpeg();
    // On failure the page stays open and the callback isn't called.
    if (!jpeg)
        return Log::Error(jpeg.error());
    getrescomplete(*jpeg);
    OnClickClose();
}

void EditorIconForm::OnClickClose() { SendMessage(GameCustomEvent::CLOSE_EDITORICON_VIEW); }

void EditorIconForm::Destroyed() { Destroy(photo_); }
