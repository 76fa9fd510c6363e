// RecordVideoMainForm: the page for photos and films of the room, over the room. It shows the RecordVideoForm for the way
// in which the phone is held, and takes away what would be in its way. RecordTouchMain is the area on which a finger turns
// the user's avatar while the camera looks at them; else CameraInputTouch has the touches.
#pragma once

#include "core/module/MoxForm.h"
#include "engine/input/PointerEvent.h"
#include "ui/stack/HiddenPages.h"
#include "ui/stack/RoomButtons.h"

class CameraInputTouch;
class RecordVideoForm;

class RecordTouchMain final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(RecordTouchMain)

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void Disabled() override { fingers_.clear(); }

private:
    std::vector<int> fingers_; // only one alone turns
};

class RecordVideoMainForm final : public MoxForm {
    DESCRIBED(RecordVideoMainForm)

    static Ref<RecordVideoMainForm> Instance() { return *instance_; } // none while it is closed
    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void SetLooksAtUser(bool on); // who has the touches
    // The room's buttons that come while it is open show when it closes.
    static void KeepAway(const Ref<brask::uikit::BaseView>& buttons);

protected:
    void OnAwake() override;
    void Listen(bool on) override;

private:
    void ClearTheWay(bool isClear);
    static void GoOnWithGuide();

    static inline PerWorld<Ref<RecordVideoMainForm>> instance_;
    Callback<> giveBack_; // gives back what was taken away from the room
    HiddenPages away_;    // in whose name the room's buttons keep away
    RoomButtons songs_;   // the words stay, for who films themselves singing
    // From the template.
    Ref<RecordVideoForm> m_HorizontalView, m_VerticalView;
    Ref<CameraInputTouch> m_InputTouch;
    Ref<RecordTouchMain> m_RecordTouch;
};
