// RelasePhotoForm: the page on which a photo or a film becomes a post: a few words to it, and who may see it.
//
//   SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
//   RelasePhotoForm::Instance()->ShowRelase(jpeg, 1024, 1024, false, "scene");
//
// When it closes it says with MoxEventType::ReleasPhotoClose whether something was posted.
#pragma once

#include "chat/panel/RoomSilence.h"
#include "core/module/MoxForm.h"
#include "engine/image/Image.h"
#include "room/Whereabouts.h"

namespace engine {
class Button;
class InputField;
class Label;
class Picture;
class Texture;
class Toggle;
class WebForm;
} // namespace engine

class RelasePhotoForm final : public MoxForm, public Whereabouts {
    DESCRIBED(RelasePhotoForm)

    static Ref<RelasePhotoForm> Instance() { return *instance_; } // none while it is closed
    // Whether the user was asked about the post as they were called away: then the page behind asks nothing.
    static bool HasAsked();

    // What is to be posted; the last call counts. A JPEG file, with the shape that it is to show in:
    void ShowRelase(const std::string& photo, float width, float height, bool islocal,
                    const std::string& channel);
    void ShowGJRelase(const std::string& photo); // in its own shape
    void ShowGJRelase(const engine::Image& picture, const std::string& channel);
    // An MP4 file: what is in it, and where it lies. Without a cover its first picture becomes that.
    void ShowVideoRelase(const std::string& cover, const std::string& film, const std::string& path,
                         float width, float height);

    bool isOnlyCopy = false; // the film is nowhere else: closing asks first

    void StartRelase();
    void CloseRelase(); // asks first if something is written
    void PlayVideo();
    void StopVideo();

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

protected:
    void OnAwake() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    bool IsWritten() const;
    void Take(const std::string& photo, const std::string& film = ""); // or the cover and its film
    int Source() const;                                                // of the picture
    void ShowPicture(const engine::Image& photo, Vector2 shape);
    void FirstPicture(const Ref<engine::Texture>& frame);
    void RefreshFontSize(const std::string& text);

    engine::WebForm Upload() const;
    void OnUpLoadPhoto(); // the photo or film is in the album
    void OnCompleteRelase();
    void OnRefused();
    void End(bool posted);

    static inline PerWorld<Ref<RelasePhotoForm>> instance_;
    std::string curphototdata, curvideodata; // the photo or the film's cover; the film
    std::string respath;                     // of the film
    bool islocalres = false;                 // chosen on the phone
    std::string albumId_;                    // kept for another try, which needn't upload it again
    Vector2 shape_{1, 1};                    // of the picture
    Ref<engine::Texture> texture_;
    RoomSilence silence_; // a film has its own sound
    Callback<> onwards_;  // where the user was going when they were asked about the post

    // From the template.
    Ref<engine::Picture> showphoto;
    Ref<engine::InputField> photodesc;
    Ref<engine::Label> fontsize;
    Ref<engine::Toggle> IsPublic;
    Ref<engine::Button> Post;
    Ref<Node> playbtn;
};
