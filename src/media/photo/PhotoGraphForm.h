// PhotoGraphForm: the page of photo mode: the user's avatar alone on a stage, with poses, filters, stickers and what
// stands behind. Whoever opens it may say what happens to the photo:
//
//   SendMessage(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW);
//   PhotoGraphForm::Instance()->SetCloseCallBack({this, &Page::OnPhoto});
#pragma once

#include "media/photo/StudioForm.h"
#include "room/Whereabouts.h"

namespace engine {
class Picture;
} // namespace engine

class PhotoGraphForm final : public StudioForm, public Whereabouts {
    DESCRIBED(PhotoGraphForm)

    static Ref<PhotoGraphForm> Instance() { return *instance_; } // none while it is closed
    static Ref<Whereabouts> Touched(); // the open page, if there are stickers on it

    // Gets the photo in place of the page that posts it; none when the user closes without one. `returnHome`: the hub
    // shows then, if there is neither that nor a room.
    void SetCloseCallBack(const Callback<Ref<engine::Texture>>& taken, bool returnHome = true);
    void SetCloseCallBack(const Callback<>& closed, bool returnHome = true);
    void SetCloseCallBack(const Callback<bool>& posted); // whether a photo was posted

    void StartScreenShoot();
    void ClickCloseForm();
    void TryClose(); // asks first if there are stickers

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

protected:
    void OnAwake() override;
    void Listen(bool on) override;
    void OnUpdate() override;
    void Destroyed() override;

private:
    Shared<engine::ColourLookup> Filter() override;
    bool ShowPose(const Shared<engine::Clip>& clip, bool stays) override;
    void EndPose() override;
    void ShowFace(const std::string& face) override;
    void ShowOwnFace() override;

    // -- Backdrops: PhotoGraphChoices.cpp ----------------------------------------------------------------------------
    void AddNothing(photobgtype kind) override;
    void AddPicture(const Picture& picture) override;
    void AddOwnPhoto();
    void ChooseOwnPhoto(const Ref<PhotoGraphItem>& item);
    void ClearEffect(Part part) override;

    void OnReleasPhotoClose(const bool& posted) { isreok = posted; }

    static inline PerWorld<Ref<PhotoGraphForm>> instance_;
    Callback<Ref<engine::Texture>> getrescb;
    Callback<> closecb;
    Callback<bool> dongtaiclose;
    bool isreok = false; // a photo was posted
    bool backhome = true;

    Ref<engine::Texture> ownPhoto_;
    bool hasTabs_ = false;

    // From the template.
    Ref<engine::Picture> World;
};
