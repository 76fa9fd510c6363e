// OptionUserPicView: where users choose their head picture: a photo of their album, of the phone or of the photo mode,
// moved and sized in a ring, or a ready one. It is theirs once the server has taken it.
#pragma once

#include "core/util/Latest.h"

namespace engine {
class Button;
class Label;
class Slider;
class Texture;
} // namespace engine
class JsonPhotoVideoDataList;
class MasterData;
class PhotoFrame;

class OptionUserPicView final : public Behaviour {
    DESCRIBED(OptionUserPicView)

    void SetAct(const Callback<>& back) { backAct = back; } // where it goes back to
    void Enter();                                           // shows the picture of now
    void RefreshPhoto(const Ref<engine::Texture>& photo);   // a new one
    void ScreenShot();                                      // takes what is in the ring
    void OnAlbum();
    void OnPhoto(); // the phone's pictures
    void OnCamera();
    void Back(); // asks first when a chosen picture isn't saved

protected:
    void Created() override;
    void FirstRun() override;
    void Destroyed() override;

private:
    void OnChanged(const bool&, const Shared<MasterData>&);
    void CreateHeads();
    void OnChosen(const int& type, const List<Shared<JsonPhotoVideoDataList>>& photos);
    Callback<bool> Sent();
    void Close();
    void ShowZoom(const float& zoom);
    void ShowOwn(const Ref<engine::Texture>& photo); // which ends with this page

    Ref<PhotoFrame> frame;
    Ref<engine::Slider> Photoscale;
    Ref<engine::Label> shows; // the zoom in words
    Ref<engine::Button> sure;
    Ref<Node> obj_pic_item; // copied for each ready picture
    Callback<> backAct;
    Ref<engine::Texture> own_;
    bool isChosen_ = false; // a new picture is chosen and not saved
    // What is on its way: the photo to show, the look of which a new one is taken, and the server's yes to it.
    Latest photo_{this}, look_{this}, sent_{this};
};
