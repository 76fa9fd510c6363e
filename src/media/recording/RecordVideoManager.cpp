/*
 * Records the room's camera into a film, takes still pictures for covers, and flies the camera
 * round to the avatar's face and back. ChangeNegative only saves where the camera was and sets the
 * direction; OnUpdate then moves part_ between 0 and 1 and places the camera from it, and GiveBack
 * ends the flight when 0 is reached. SetRotate changes the avatar's rotation or aside_, from which
 * the next OnUpdate works out the camera's place. The manager is made at first use and destroys
 * its own node in OnClear, so the next Instance() starts afresh.
 */
#include "media/recording/RecordVideoManager.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Clock.h"
#include "engine/video/CameraRecorder.h"
#include "media/RecordManager.h"
#include "player/CameraController.h"
#include "player/FreeView.h"
#include "player/PlayerController.h"

#include <cmath>

DESCRIBE(RecordVideoManager, ManagerBase)

using engine::Camera;

Ref<RecordVideoManager> RecordVideoManager::Instance() {
    if (!*instance) {
        *instance = Create<Node>("RecordVideoManager")->Add<RecordVideoManager>();
        (*instance)->Init();
    }
    return *instance;
}

void RecordVideoManager::OnInit() {
    ManagerBase::OnInit();
    // Without a camera m_camera stays empty, and ChangeNegative then refuses to start.
    if (auto camera = CameraController::GetInstance()->GetCamera())
        m_camera = &camera->ThisNode();
}

void RecordVideoManager::OnClear() {
    ManagerBase::OnClear();
    // The camera goes back while its old place is still known here; after Destroy nobody could
    // restore it.
    ClearNegative();
    CloseRecording();
    *instance = nullptr;
    Destroy(&ThisNode());
}

// -- Films -------------------------------------------------------------------------------------------------------------

void RecordVideoManager::StartRecording(const Ref<Camera>& camera, int width, int height,
                                        float frame) {
    Log::Info("创建录制");
    m_recorder = Create<engine::VideoWriter>(
        engine::VideoFormat{.width = width, .height = height, .rate = frame});
    m_cameraInput = Create<engine::CameraRecorder>(m_recorder, std::vector{camera});
}

void RecordVideoManager::StopRecording(const Film& action, const Callback<>& failed) {
    // Both are taken out of the members first, so a second stop finds no recorder and fails at
    // once, and a new film can begin while this one is still being written.
    auto input = std::exchange(m_cameraInput, nullptr);
    auto recorder = std::exchange(m_recorder, nullptr);
    if (!recorder)
        return failed();
    auto fail = [failed](const std::string& why) {
        Log::Error("the film is lost: " + why);
        failed();
    };
    // Holds the recorder in keeps, so that it lives until the file is written. After that the file
    // is moved into the album and read from there. A failure at any of these steps ends in failed,
    // otherwise action gets the content and the path.
    auto written = [=, keeps = recorder](const Result<std::string>& file) {
        if (!file)
            return fail(file.error());
        const std::string path = RecordManager::MoveToAlbum(*file, ".mp4");
        if (path.empty())
            return fail("it can't be moved into the album");
        engine::Files::ReadLater(path, [=](const Result<std::string>& film) {
            film ? action(*film, path) : fail(film.error());
        });
    };
    input->Stop([=] { recorder->Finish({written}); }); // the last pictures are still being read
}

// Lets go of both without Finish, so neither action nor failed is called for this film.
void RecordVideoManager::CloseRecording() {
    m_cameraInput = nullptr;
    m_recorder = nullptr;
}

// Draws the camera once more into a picture of the screen's size. The reading ends later, and
// completeAction gets an empty string if no JPEG could be made.
void RecordVideoManager::StartScreenShoot(const Ref<Camera>& camera,
                                          const Callback<std::string>& completeAction) {
    Vector2 size = engine::Device::ScreenSize();
    auto picture = Create<engine::RenderTexture>(int(size.x), int(size.y));
    camera->RenderInto(picture);
    engine::ReadImageLater(*picture, {this, [=](const engine::Image& image) {
                                          auto file = image.ToJpeg();
                                          if (!file)
                                              Log::Error(file.error());
                                          completeAction(file.value_or(""));
                                      }});
    Destroy(picture);
}

// -- Looking at oneself ------------------------------------------------------------------------------------------------

constexpr Vector3 Standing{0, 1.5f, 0}; // up to their face

// Somebody who is carried, or lies, has their face far from where they stand.
static Vector3 WayToFace(const Player& player) {
    constexpr float Radius = 0.42f; // of a head
    const Node& node = player.ThisNode();
    const auto top = player.HasBody() ? nullptr : node.FindDeep("Bip001 HeadNub");
    return top ? node.Rotation().Inverse() *
                     (top->Position() - Vector3::Up * Radius - node.Position())
               : Standing;
}

bool RecordVideoManager::ChangeNegative(float covered) {
    // Away from its old place the camera only takes a press once it has fully arrived before the
    // face. On the way there or back the press is ignored and the state returned as it is.
    const bool isMoving = isAway_ && !(negative && part_ == 1);
    if (isMoving || !m_camera || (!negative && !OwnPlayer()))
        return negative;
    covered_ = covered;
    // The old place is saved only when the camera sets off. On the way back the saved one is still
    // needed.
    if (!isAway_) {
        isAway_ = true;
        toFace_ = WayToFace(*OwnPlayer());
        aside_ = 0;
        initialPosition = m_camera->Position();
        initialRotation = m_camera->Rotation();
        avatar_ = OwnPlayer()->ThisNode().Position();
        face_ = avatar_ + OwnPlayer()->ThisNode().Rotation() * toFace_;
        camera_.Hold();
    }
    return negative = !negative;
}

// The camera goes round the avatar, not through it, and then stays before it. It keeps its own rig, since an avatar may
// be replaced at any time.
void RecordVideoManager::OnUpdate() {
    constexpr float Duration = 1, Away = 2;
    auto player = OwnPlayer();
    if (!isAway_)
        return;
    if (!player || !m_camera)
        return ClearNegative();
    const Vector3 place = player->ThisNode().Position(), before = std::exchange(avatar_, place);
    // The place to return to moves along with the avatar, as the room's camera would have done.
    if (camera_.WillFollow())
        initialPosition += place - before;
    const float step = engine::Clock::FrameTime();
    // One second for the whole way. On the way back the duration is negative, so part_ falls
    // again.
    part_ = std::clamp(part_ + step / (negative ? Duration : -Duration), 0.f, 1.f);
    if (part_ == 0)
        return GiveBack();
    if (player->HasBody()) { // the avatar may stand up from a seat to wave
        // The face's point moves to standing height by at most one unit a second, and aside_ goes
        // to 0 by at most 90 degrees a second: 45 degrees take half a second. The limits keep both
        // from going past their goal.
        const Vector3 left = Standing - toFace_;
        toFace_ += left.Normalised() * std::min(left.Length(), step);
        aside_ -= std::clamp(aside_, -90 * step, 90 * step);
    }
    const Vector3 head = place + player->ThisNode().Rotation() * toFace_;
    face_ = head;
    const Vector3 forward =
        player->ThisNode().Rotation() * Quaternion::FromAngles({0, aside_, 0}) * Vector3::Forward;
    // Two units before the face, or less if a wall is nearer, so the camera doesn't end up behind
    // it.
    const float free = std::min(Away, DistanceToWall(head, head + forward * Away).value_or(Away));
    const Vector3 from = initialPosition - head, to = forward * free;
    const auto yaw = [](Vector3 way) { return std::atan2(way.x, way.z) * 180 / engine::Pi; };
    // Starts and ends gently: a part_ of 0.25 gives about 0.16, 0.5 gives 0.5.
    const float part = part_ * part_ * (3 - 2 * part_);
    // Angle and distance are blended apart, which makes the way an arc. A straight line between
    // both places could lead through the avatar.
    const float turn = yaw(from) + engine::AngleBetween(yaw(from), yaw(to)) * part;
    const float wide = engine::Lerp(std::hypot(from.x, from.z), free, part);
    const float view = CameraController::GetInstance()->GetCamera()->fieldOfView;
    // Aims below the face, so that it rises into the part of the picture that isn't covered. At a
    // distance of 2 and a view of 60 degrees, half the picture is 1.15 high; with 0.25 covered the
    // aim ends 0.29 lower.
    const Vector3 middle =
        head + Vector3::Down * (part * covered_ * free * std::tan(view / 2 * engine::Pi / 180));
    m_camera->SetPosition(middle + Quaternion::FromAngles({0, turn, 0}) * Vector3::Forward * wide +
                          Vector3::Up * engine::Lerp(from.y, 0, part));
    const Quaternion look = Quaternion::LookAlong(middle - m_camera->Position(), Vector3::Up);
    // The camera has turned fully to the avatar after a quarter of the eased way, and on the way
    // back it turns to its old direction only in the last quarter.
    m_camera->SetRotation(Quaternion::Slerp(initialRotation, look, std::min(part * 4, 1.f)));
}

// Things before the face dissolve. This comes after the room's camera, which watches nobody meanwhile.
void RecordVideoManager::LateFrame() {
    if (isAway_ && m_camera)
        m_camera->Get<Camera>()->watched = face_;
}

void RecordVideoManager::GiveBack() {
    isAway_ = negative = false;
    part_ = 0;
    if (m_camera) {
        m_camera->SetPosition(initialPosition);
        m_camera->SetRotation(initialRotation);
    }
    // Comes last, so the room's camera takes over from the restored place.
    camera_.GiveBack();
}

void RecordVideoManager::ClearNegative() {
    if (isAway_)
        GiveBack();
}

// Turns the avatar. For who sits, or is carried, the camera goes round instead: others see them as the seat has them.
void RecordVideoManager::SetRotate(float offest_x, float) {
    constexpr float PixelsPerDegree = -10;
    auto player = OwnPlayer();
    if (!player || !negative)
        return;
    // A drag of 50 pixels to the right gives -5 degrees. The avatar turns by that, and the camera
    // stays before its face, as OnUpdate goes by its rotation. For a seated one aside_ grows by 5
    // instead.
    const float turn = offest_x / PixelsPerDegree;
    if (player->HasBody())
        player->ThisNode().SetRotation(player->ThisNode().Rotation() *
                                       Quaternion::FromAngles({0, turn, 0}));
    else
        aside_ -= turn;
}
