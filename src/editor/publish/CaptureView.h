// CaptureView: where the user frames a picture of the scene. Nothing but the scene shows then, and a finger steers the
// camera like the stick.
#pragma once

#include "core/module/MoxForm.h"
#include "engine/input/PointerEvent.h"

class RawIconBtn;

class CaptureView final : public MoxForm, public engine::PointerHandler {
    DESCRIBED(CaptureView)

    static constexpr Vector2 Size{920, 938}; // of each such picture, in units of the pages

    // Part of what the camera sees, from the middle of the screen, as a JPEG.
    static void StartCaptureByRect(Vector2 pos, Vector2 texturesize,
                                   const Callback<std::string>& getbytes);

    void ShowForm(const Any& button) override;    // the Ref<RawIconBtn> that gets it
    void SetComplete(const Callback<>& complete); // for when it has closed
    void CloseForm() override;
    void StartCapture();

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void OnUpdate() override;

private:
    void Stop();

    Ref<RawIconBtn> curbtn;
    Callback<> completeaction;
    std::optional<int> finger_; // that steers
    Vector2 offest;             // where it steers to, 1 long
};
