/*
 * Photographs part of the screen and saves the edited look as a suit with such a photo. Both
 * public shots go through the Take routine, which renders a camera at the end of the frame, cuts
 * out the rectangle and hands over a texture that the receiver then owns. Saving a suit runs in
 * steps: the look is written down, the photo is taken and uploaded, and its address goes into the
 * suit.
 */
#include "avatar/ScreenShootManager.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/formshell/UIExtension.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/gfx/TextureImage.h"
#include "player/CameraController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/UtilTool.h"

#include <algorithm>

DESCRIBE(ScreenShootManager, Singleton<ScreenShootManager>)

using VantaClient::WebRequestUtility;

// The rectangle counts from the lower edge, the image's rows from the top. In an image 100 high, y
// 10 and height 30 give top = 100 - 10 - 30 = 60, so rows 60 to 89 are copied. Clamping each pixel
// repeats the border, and the result has at least one pixel each way.
static engine::Image Cut(const engine::Image& whole, Rect rect) {
    engine::Image part(std::max(int(rect.width), 1), std::max(int(rect.height), 1));
    int left = int(rect.x), top = whole.Height() - int(rect.y) - part.Height();
    for (int y = 0; y < part.Height(); ++y)
        for (int x = 0; x < part.Width(); ++x)
            std::copy_n(whole.At(std::clamp(left + x, 0, whole.Width() - 1),
                                 std::clamp(top + y, 0, whole.Height() - 1)),
                        4, part.At(x, y));
    return part;
}

Routine ScreenShootManager::Take(Ref<engine::Camera> camera, Rect rect, Callback<Picture> done) {
    co_await EndOfFrame();
    if (!camera)
        camera = CameraController::GetInstance()->GetCamera();
    // `done` doesn't run then, so the caller of a shot gets no picture and no callback.
    if (!camera)
        co_return Log::Warning("nothing can be photographed without a camera");
    Vector2 size = engine::Device::ScreenSize();
    // As large as the screen, so that the rectangle's pixels are the screen's.
    auto screen = Create<engine::RenderTexture>(int(size.x), int(size.y));
    camera->RenderInto(screen);
    auto picture = engine::MakeTexture(Cut(engine::ReadImage(*screen), rect));
    DestroyNow(screen);
    done(picture);
}

void ScreenShootManager::StartScreenShoot(
    const std::string& name, Rect rect, const Callback<std::string, std::string>& completeAction) {
    StartRoutine(Take({}, rect, [=](const Picture& picture) {
        auto bytes = engine::ReadImage(*picture).ToJpeg();
        // The texture was needed only for the JPEG bytes. If encoding fails, the error is logged
        // and completeAction isn't called.
        DestroyNow(picture);
        if (bytes)
            completeAction(name, *bytes);
        else
            Log::Error(bytes.error());
    }));
}

void ScreenShootManager::StartScreenShoot1(const std::string& name, Rect rect,
                                           const Callback<std::string, Picture>& completeAction,
                                           const Ref<engine::Camera>& camera, int level) {
    StartRoutine(Take(camera, rect, [=](Picture picture) {
        if (level > 1) {
            // The division is between whole numbers: 1000 pixels at level 3 become 333. The
            // full-sized picture is destroyed once the smaller one is made.
            auto whole = picture;
            picture = UtilTool::ScaleTexture(whole, float(whole->Width() / level),
                                             float(whole->Height() / level));
            DestroyNow(whole);
        }
        picture->SetName(name);
        completeAction(name, picture);
    }));
}

void ScreenShootManager::AddCustomSuit(const Callback<>& completeCb) {
    Callback<std::string> named{
        this, [=, this](const std::string& name) { SaveCustomSuit(name, completeCb); }};
    VantaClient::UIExtension::OpenUIForm(VantaClient::UIFormId::CustomRoleDialogForm, named);
}

void ScreenShootManager::SaveCustomSuit(const std::string& name, const Callback<>& completeCb) {
    refusedName_ = "";
    auto failed = [=, this](const Json&) {
        refusedName_ = name;
        Toast("保存失败，请再试一次");
    };
    WebRequestUtility::Mould worn; // now, whatever is put on while the picture is on its way
    auto role = CustomManager::Instance()->testPlayer;
    auto look = CustomManager::GetAllSaveData(role, worn.element_ids);
    // With no look to save it ends here, before a photo is taken, and completeCb isn't called.
    if (!look)
        return;
    worn.mould_name = name;
    worn.mould_gender = role->creater->Gender;
    Json json = engine::ToJson(look);
    // Face and body get the same text, the bodySave part; mould_wear holds the whole look.
    worn.mould_face = worn.mould_body = json["bodySave"].Write();
    worn.mould_wear = json.Write();
    worn.source = "2";
    auto save = [=, this](const std::string&, const std::string& address) {
        // What the lambda captured is const, so the address goes into a copy.
        auto suit = worn;
        suit.mould_icon = address;
        auto refused = [=, this](const Json& reply) {
            refusedName_ = name;
            if (!reply.IsNull()) // without an answer the user was told already
                failed(reply);
        };
        WebRequestUtility::UserMouldSave(suit, completeCb, refused);
    };
    Vector2 size = engine::Device::ScreenSize();
    // The figure stands above a page.
    const float low = size.y * CustomManager::Instance()->camera.Covered();
    // On a screen 2000 high with 0.4 covered, low is 800 and the photo takes the 1200 rows above
    // it.
    StartScreenShoot(name, {0, low, size.x, size.y - low},
                     [=](const std::string&, const std::string& photo) {
                         // Not by its name, which may hold what no address can.
                         WebRequestUtility::UploadMould("suit", photo, save, failed);
                     });
}
