// RecordVideoForm: the buttons for photos and films of the room one is in: what the user's avatar does, filters and
// stickers, who else may be seen, and looking at oneself. There is one for each way to hold the phone; see
// RecordVideoMainForm. What was taken goes to RecordSaveVideoView.
#pragma once

#include "chat/panel/RoomSilence.h"
#include "media/photo/StudioForm.h"
#include "room/Whereabouts.h"

namespace engine {
class Button;
class Label;
class Picture;
class TimeRing;
class Volume;
} // namespace engine
class RecordVideoManager;

class RecordVideoForm final : public StudioForm, public Whereabouts {
    DESCRIBED(RecordVideoForm)

    static Ref<RecordVideoForm> Touched(); // the open one, if it films or there are stickers

    void OpenForm() override;
    void HideForm() override;

    void TakePhoto();
    void OnClickRecord();  // begins a film, or ends it
    void CloseRecording(); // throws the film away
    void SelfViewPhoto();
    void PersonsHide();
    void PersonHintStatu();
    void ShowAnimation(); // the lists, also while a film is taken
    void TryClose();      // asks first if something would be lost
    void OnClickCloseForm();

    // A film that isn't finished yet is nowhere else.
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

protected:
    void Listen(bool on) override;
    void OnUpdate() override;

private:
    // -- Who poses ---------------------------------------------------------------------------------------------------
    Shared<engine::ColourLookup> Filter() override;
    bool ShowPose(const Shared<engine::Clip>& clip, bool stays) override;
    void EndPose() override;
    void ShowFace(const std::string& face) override;
    void ShowOwnFace() override;

    enum class Recording { No, Runs, Ends };
    void SetRecording(Recording now);
    void OnFilm(const std::string& film, const std::string& path);
    void OnLost();
    void Show(const Callback<>& taken); // on the page where a photo or film can be kept
    void OnReleasPhotoClose(const bool& posted);
    void ShowSelf(bool on);
    void ShowStick();
    static void SetPressed(const Ref<engine::Button>& button, bool on);

    static inline PerWorld<Ref<RecordVideoForm>> open_;
    Recording record = Recording::No;
    float recordtime = 0;
    std::string pose_, posed_; // clip and id of the last pose, as dances don't end by themselves
    bool ignoreroles = false, hintstatu = false; // others are hidden, and names
    bool looksAtUser_ = false;
    Ref<engine::Volume> filter_; // over the room's own
    RoomSilence silence_;

    // From the template.
    Ref<Node> maskpan, recordpan, animationpan;
    Ref<Node> moveHandleobj; // only where there is room for it
    Ref<engine::Label> recordtimetext;
    Ref<engine::TimeRing> recordtimepan;
    Ref<engine::Button> takebtn, recordbtn, stopbtn, zipaibtn, hidepersonbtn, hidepersonhintbtn;
};
