// RecordVideoManager: films the room, and brings the camera round to the user's own avatar for pictures of themselves.
// It is there for as long as the page for that:
//
//   auto manager = RecordVideoManager::Instance(); // made on first use
//   manager->StartRecording(camera, 1080, 2400, 30);
//   manager->StopRecording({this, &Form::OnFilm}, {this, &Form::OnFailed});
//   manager->Clear();
#pragma once

#include "core/module/ManagerBase.h"
#include "player/HeldCamera.h"

namespace engine {
class Camera;
class CameraRecorder;
class VideoWriter;
} // namespace engine

class RecordVideoManager final : public ManagerBase {
    DESCRIBED(RecordVideoManager)

    static Ref<RecordVideoManager> Instance();
    static bool HasInstance() { return bool(*instance); }

    // -- A film, one at a time ---------------------------------------------------------------------------------------
    // What is in it, and where it lies in the album.
    using Film = Callback<std::string, std::string>;
    void StartRecording(const Ref<engine::Camera>& camera, int width, int height, float frame);
    void StopRecording(const Film& action, const Callback<>& failed);
    void CloseRecording(); // throws the film away
    // What the camera sees now, as a JPEG file.
    void StartScreenShoot(const Ref<engine::Camera>& camera,
                          const Callback<std::string>& completeAction);

    // -- Looking at oneself ------------------------------------------------------------------------------------------
    // Whether one does now; nothing changes while the camera is on its way. The face stands in the middle of what a page
    // leaves free: `covered` is the lower part of the screen that it hides, from 0 to 1.
    bool ChangeNegative(float covered = 0);
    void ClearNegative();                           // at once
    void SetRotate(float offest_x, float offest_y); // by pixels of a finger

protected:
    void LateFrame() override;
    void OnInit() override;
    void OnUpdate() override;
    void OnClear() override;

private:
    void GiveBack();

    static inline PerWorld<Ref<RecordVideoManager>> instance;
    Shared<engine::VideoWriter> m_recorder;
    Shared<engine::CameraRecorder> m_cameraInput;

    Ref<Node> m_camera;
    HeldCamera camera_;
    bool negative = false;
    bool isAway_ = false; // from the place where it follows the user
    float part_ = 0;      // of the way to the avatar's face
    float covered_ = 0;
    Vector3 toFace_; // from the avatar's place, as it is turned
    Vector3 face_;
    float aside_ = 0;        // where the camera is, in degrees from straight before them
    Vector3 initialPosition; // goes along with the avatar, which a lift or a car may carry
    Quaternion initialRotation;
    Vector3 avatar_; // where it was in the last frame
};
