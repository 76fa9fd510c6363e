/*
 * A wall shows the photo whose name the scene's config holds under the wall's guid.
 * OnInitScenePhoto reads that name, waits for the texture and puts it on the material. A click on
 * the button leads through picking, reading and decoding a picture to the photo page, which is
 * given the wall and the image. ReadyUpLoadTexture uploads a photo, has its name saved for the
 * wall, and only then changes the config and runs OnInitScenePhoto again on the matching walls.
 */
#include "home/placed/PhotoWallObject.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/boards/pictures/PhotoWallForm.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/module/HEventMain.h"
#include "core/util/LastChosen.h"
#include "engine/device/Device.h"
#include "engine/draw/Renderer.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "home/placed/PointBtnBar.h"
#include "home/placed/ThingCamera.h"
#include "media/album/PhotoVideoProxy.h"
#include "net/http/SharedCall.h"
#include "proto/records/ItemData.h"
#include "scene/MoxSceneConfig.h"
#include "scene/document/BuildsData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/GameTool.h"
#include "util/UtilTool.h"

namespace Mox_HL {

DESCRIBE(PhotoWallObject, BuildObject, FIELDS(sceneeditor))

// -- Its life --------------------------------------------------------------------------------------------------------

void PhotoWallObject::OnFirstInit() {
    UtilTool::SetColliderEnabled(this, true);
    viewcamera = ThingCamera::Of(ThisNode());
    // Without showeditor there is no button, so the other methods check btnbar before they use it.
    if (showeditor)
        btnbar = PointBtnBar::Over(ThisNode(), "playbtn", 0, "Group1666.png",
                                   {this, &PhotoWallObject::OnClickBar});
    auto photo = ThisNode().FindDeep("photo");
    maprender = photo ? photo->GetBelow<engine::Renderer>(Inactive::Include) : nullptr;
    // With nothing to draw a photo on, the wall doesn't listen to the photo events either.
    if (!maprender)
        return;
    OnInitScenePhoto();
    HEventMain::EventOn(EventType::InitScenePhoto, {this, &PhotoWallObject::OnInitScenePhoto});
    HEventMain::Register<bool>(EventType::SetHomePhotoWall,
                               {this, &PhotoWallObject::OnSetHomePhotoWall});
}
void PhotoWallObject::Destroyed() {
    ShowCamera(false);
    if (btnbar)
        btnbar->Clear();
    BuildObject::Destroyed();
}

void PhotoWallObject::OnHide(bool hide) {
    BuildObject::OnHide(hide);
    // Applies the last wish again with the new hidden state, so a hidden wall has no button and
    // gets it back when it returns.
    OnSetHomePhotoWall(showsKey_);
}
void PhotoWallObject::OnSetHomePhotoWall(bool show) {
    showsKey_ = show;
    if (btnbar)
        btnbar->SetVisible(show && !hide());
}
void PhotoWallObject::ShowCamera(bool show) { ThingCamera::Show(viewcamera, show); }

// -- The photo on it -------------------------------------------------------------------------------------------------

static std::string GuidOf(const Shared<ItemData>& data) {
    return data && data->elementbuilddata ? std::string(data->elementbuilddata->guid) : "";
}

void PhotoWallObject::OnInitScenePhoto() {
    // Looks the name up at each call, while name below keeps the one asked for. If "a" is asked
    // for and "b" is hung up before it arrives, the two differ and "a" is dropped.
    auto current = [this] { return MoxSceneConfig::photodic->getDataByKey(GuidOf(mbuildata)); };
    const std::string name = current();
    // A wall without a photo in the config keeps the look it has.
    if (name.empty())
        return;
    auto show = [=, this] {
        if (name == current()) // unless another photo hangs there by now
            SetPhoto(ResourceManager::GetInstance()->LoadTexture2D(name));
    };
    DownLoadController::GetInstance()->TextureWhenThere(name, {this, show}, DownType::Album);
}

void PhotoWallObject::SetTexture(const Ref<engine::Texture>& texture) {
    if (auto material = maprender ? maprender->OwnMaterial() : nullptr)
        material->SetTexture("_BaseMap", texture);
}
void PhotoWallObject::SetPhoto(const Ref<engine::Texture>& texture) {
    SetTexture(texture);
    // The button changes its icon once a photo hangs there.
    if (btnbar)
        btnbar->SetIcon("yhj_icon_xiugai.png");
}

float PhotoWallObject::Shape() const {
    constexpr float Usual = 16.f / 9;
    Vector3 size = maprender ? maprender->Bounds().Size() : Vector3();
    // The width is measured across the ground, so a thin wall has the same one however it is
    // turned. Bounds of 3 by 4 on the ground and 2.5 high give a width of 5 and a shape of 5 / 2.5
    // = 2. Results are kept between 0.2 and 5, and a wall without a size counts as 16:9.
    float width = Vector2(size.x, size.z).Length();
    return width > 0 && size.y > 0 ? std::clamp(width / size.y, 0.2f, 5.f) : Usual;
}

// -- Another photo ---------------------------------------------------------------------------------------------------

void PhotoWallObject::OnClickBar(bool) {
    engine::Device::PickPicture(Translated("选择图片"), {this, &PhotoWallObject::OnPicked});
}
void PhotoWallObject::OnPicked(const std::string& path) {
    // No path means that there is no picture to go on with.
    if (path.empty())
        return;
    // The last step for good and bad outcomes alike. The page is opened before it is asked for,
    // and gets the image only if it is there.
    auto open = [this](const Result<engine::Image>& photo) {
        if (!photo)
            return Toast("这张图片打不开");
        SendMessage(GameCustomEvent::OPEN_PHOTOWALL_VIEW);
        if (auto page = PhotoWallForm::Instance())
            page->SetBuild(this, *photo);
    };
    // A failed read is passed to open as a failed image, so both kinds of failure end in the same
    // message to the user.
    auto decode = [=, this](const Result<std::string>& bytes) {
        if (bytes)
            engine::Image::DecodeLater(*bytes, {this, open});
        else
            open(engine::Failure(bytes.error()));
    };
    engine::Files::ReadLater(path, {this, decode});
}

// Kept outside the wall objects and keyed by scene and guid, so the order of choices outlives a
// wall that is unloaded and loaded again.
static PerWorld<Map<std::string, LastChosen>> photos; // of each wall

// The upload goes on when the user leaves: the photo hangs there when they come back.
void PhotoWallObject::ReadyUpLoadTexture(const engine::Image& photo, const Callback<bool>& done) {
    auto bytes = photo.ToJpeg(90);
    if (!bytes)
        return done(false);
    // Copied, as the steps below run later and must not reach into this wall, which may be gone by
    // then.
    const std::string scene = mbuildata->scene_id, guid = GuidOf(mbuildata);
    const std::string place = scene + " " + guid;
    auto hang = [=](const std::string& name) {
        // Looks for the wall afresh, since the one that began the upload may have been replaced;
        // inactive ones count too. The name goes into the config before OnInitScenePhoto, which
        // reads it from there.
        for (const auto& wall : Node::FindBehaviours<PhotoWallObject>(Inactive::Include)) {
            if (!wall->mbuildata || wall->mbuildata->scene_id != scene ||
                GuidOf(wall->mbuildata) != guid)
                continue;
            MoxSceneConfig::HangUp(guid, name);
            wall->OnInitScenePhoto();
        }
    };
    // The number is drawn here, before the upload begins, so it follows the order of choosing and
    // not that of the answers. If photo A is chosen and then B while A is still on its way, A ends
    // with done(true) and is neither saved nor hung up.
    auto uploaded = [=, number = (*photos)[place].Choose()](const Shared<UpLoad_Info>& info) {
        // An answer without an image name counts as a failed upload.
        if (!info || info->image.empty())
            return done(false);
        if (!(*photos)[place].Takes(number)) // a newer photo was chosen
            return done(true);
        const std::string name = info->image;
        ResourceManager::GetInstance()->AddTexture(name, engine::MakeTexture(photo),
                                                   DownType::Album); // spares the way back
        auto saved = [=](const Json&) {
            hang(name); // the next one waits for this answer, and may be refused
            done(true);
        };
        SharedCall::Ask(
            PROTOCOLS::scenePhotoUpload,
            {{"scene_id", scene}, {"zujian_id", guid}, {"album_url", name}}, Callback<Json>(saved),
            [=](const Json&) { done(false); }, Asking::Quiet);
    };
    PhotoVideoProxy::UpLoadPhotoAlbun(ToText(GameTool::GetTimeStamp()), *bytes, uploaded,
                                      [=] { done(false); });
}

} // namespace Mox_HL
