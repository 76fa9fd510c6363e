/*
 * Runs the photo panel of one's land and sends what is taken there to the album. ScreenShot opens
 * the panel and makes a volume for the filter; SetMaterial puts a filter on that volume, and
 * CloseFilter destroys it and brings the room's buttons back. The volume doubles as the sign that
 * the panel is open. Photos and films go through RecordManager, whose callbacks hand them to
 * PhotoVideoProxy for the upload.
 */
#include "home/HomeLandController.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Volume.h"
#include "engine/gfx/Texture.h"
#include "media/RecordManager.h"
#include "media/album/PhotoVideoProxy.h"
#include "player/CameraController.h"
#include "player/hud/RefreshSceneView.h"
#include "scene/RefreshSceneController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/older/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(HomeLandController, Singleton<HomeLandController>)

// -- The panel ----------------------------------------------------------------------------------------------------

void HomeLandController::ScreenShot() {
    UIManager::GetInstance()->ShowUI(EUiId::PhotoUi, EUIRootType::Normal);
    if (auto buttons = RefreshSceneController::GetInstance()->refreshSceneView)
        buttons->Hide();
    // Opening twice keeps the volume, and with it the filter already chosen.
    if (colorLookup)
        return;
    colorLookup = Create<Node>("Filter")->Add<engine::Volume>();
    colorLookup->priority = 100; // over the room's own look, which is there again afterwards
    colorLookup->effects.colourLookup = Create<engine::ColourLookup>();
}

// The texture must exist, since its name is read before anything is tested.
void HomeLandController::SetMaterial(const Ref<engine::Texture>& texture2D) {
    Log::Info(texture2D->Name());
    // A filter that finishes loading after the panel was closed finds no volume and is dropped.
    if (colorLookup)
        RecordManager::SetFilter(*colorLookup->effects.colourLookup, texture2D);
}

void HomeLandController::CloseFilter() {
    if (!colorLookup) // the panel isn't open
        return;
    UIManager::GetInstance()->HideUI(EUiId::PhotoUi, true);
    // colorLookup isn't reset by hand: the tests of it count on a Ref to a destroyed volume being
    // empty. Destroying at once lets an opening right afterwards make a new one.
    DestroyNow(&colorLookup->ThisNode());
    if (auto buttons = RefreshSceneController::GetInstance()->refreshSceneView)
        buttons->Show();
}

// -- Into the album -----------------------------------------------------------------------------------------------

void HomeLandController::TakeScreenshot() {
    auto uploaded = [](const Shared<UpLoad_Info>& stored) {
        // The album gets the picture under the name the server stored it by, so it is fetched only
        // after the upload.
        DownLoadController::GetInstance()->TextureDown(stored->image, {}, DownType::Album);
    };
    auto refused = [] { Toast("照片没有传上去，请稍后再试"); };
    auto taken = [=](const std::string& photo) {
        // The two times are joined as text, not added: 1700 and 25 give "170025".
        std::string name =
            ToText(MainAccountData::Instance()->ServerTime()) + ToText(GameTool::GetTimeStamp());
        PhotoVideoProxy::UpLoadPhotoAlbun(name, photo, uploaded, refused);
    };
    RecordManager::GetInstance()->StartScreenShoot(CameraController::GetInstance()->GetCamera(),
                                                   Callback<std::string>(taken));
}

void HomeLandController::ScreenRecording(bool isstart) {
    auto recorder = RecordManager::GetInstance();
    // The cover is copied into the callback now, so a film started before this one is finished
    // can't replace it. It is empty if no film was ever started, and then nothing is uploaded.
    if (!isstart)
        return recorder->StopRecording(
            RecordManager::Film(
                [cover = videoScreenShootData](const std::string& path, const std::string& film) {
                    if (cover)
                        StopRecording(path, film, *cover);
                }),
            [] { Toast("视频录制失败，手机空间够吗？"); });
    auto camera = CameraController::GetInstance()->GetCamera();
    recorder->StartRecording(camera);
    // Each film gets a Cover of its own, which the callback below holds too: a picture that comes
    // late still lands with its own film.
    auto cover = videoScreenShootData = Create<Cover>();
    recorder->StartScreenShoot(camera, Callback<std::string>([=](const std::string& picture) {
                                   cover->picture = picture;
                               }));
}

// The film stays in the album's folder, whether or not the server takes it.
void HomeLandController::StopRecording(const std::string& m_resultPath, const std::string& film,
                                       const Cover& cover) {
    // The picture comes through a callback, so a very short film can end before it is there.
    if (cover.picture.empty())
        return Log::Warning("a film without a first picture isn't uploaded: " + m_resultPath);
    // "/album/film1.mp4" becomes "film1.mp4" and then "film1". Without a slash rfind gives npos,
    // and npos + 1 is 0, so the whole text stays; without a dot nothing is cut off.
    std::string name = m_resultPath.substr(m_resultPath.rfind('/') + 1);
    name = name.substr(0, name.rfind('.'));
    PhotoVideoProxy::UpLoadVideoAlbun(name, film, cover.picture, [](const auto&) {});
}
