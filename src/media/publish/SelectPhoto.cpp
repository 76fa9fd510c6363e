/*
 * Shows a photo in a frame, then cuts out the framed part and hands it as a JPEG to the form that
 * posts it. The panel owns the photo and destroys it when another is opened or the panel itself
 * goes.
 */
#include "media/publish/SelectPhoto.h"

#include "engine/gfx/Texture.h"
#include "media/publish/OnWhite.h"
#include "media/publish/RelasePhotoForm.h"
#include "social/settings/PhotoFrame.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(SelectPhoto, Behaviour, FIELDS(frame), METHODS(SureClick, CloseClick))

void SelectPhoto::OpenView(const Ref<engine::Texture>& photo) {
    ThisNode().SetActive(true);
    frame->SetZoom(0);
    frame->Centre();
    frame->Show(photo);
    Destroy(std::exchange(curtexture, photo));
}
void SelectPhoto::CloseClick() { ThisNode().SetActive(false); }
void SelectPhoto::Destroyed() { Destroy(curtexture); }

void SelectPhoto::SureClick() {
    constexpr int Largest = 1024;
    // JPEG has no transparency, so the cut is laid on white before encoding. If encoding fails,
    // the panel stays open.
    auto photo = OnWhite(frame->Cut(Largest));
    auto file = photo.ToJpeg();
    if (!file)
        return Log::Error(file.error());
    CloseClick();
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    RelasePhotoForm::Instance()->ShowRelase(*file, float(photo.Width()), float(photo.Height()),
                                            true, "localphoto");
}
