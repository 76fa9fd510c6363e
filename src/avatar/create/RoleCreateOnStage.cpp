// Character creation on a stage: a look that is tapped there goes to the avatar editor, whose last button photographs the
// avatar and leads into the world.
#include "account/SignInWatch.h"
#include "avatar/CustomManager.h"
#include "avatar/ScreenShootManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/RoleCreateController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/RoleCreateView.h"
#include "avatar/create/stage/SceneRoleCamera.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/record/ElementModule.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Tween.h"
#include "scene/SScenesManager.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/GameCustomEvent.h"

using VantaClient::ElementModule;

void RoleCreateController::FollowStage() {
    BindMsg(GameCustomEvent::BackBtn_RoleCreate,
            {this, [this](const Any& step) {
                 // The step comes as Any: what is not a SceneRoleSelectType is passed over, and so
                 // is a step that comes without a view.
                 if (auto type = step.TryAs<SceneRoleSelectType>(); type && mRoleCreateView)
                     mRoleCreateView->BackBtn_RoleCreateFun(*type);
             }});
    BindMsg(GameCustomEvent::Open_RoleCreate, {this, &RoleCreateController::Open_RoleCreateFun});
    BindMsg(GameCustomEvent::Hide_RoleCreate, {this, [this] {
                                                   // A gender without an avatar in the preview gives
                                                   // null and is skipped.
                                                   for (int gender : {Gender::Man, Gender::Woman})
                                                       if (auto person = mPreview->Avatar(gender))
                                                           person->SetActive(false);
                                               }});
    BindMsg(GameCustomEvent::RoleCreate_ScreenShoot,
            {this, &RoleCreateController::RoleCreate_ScreenShoot});
}

// Without a look, the stage is back where looks are chosen.
void RoleCreateController::Open_RoleCreateFun(const Any& data) {
    // Null and data of another type count the same here: no look.
    auto chosen = data.TryAs<Shared<SceneRoleStruct>>().value_or(nullptr);
    if (!mRoleCreateView)
        return;
    if (!chosen) {
        SendMessage(GameCustomEvent::CLOSE_CHARACTER_VIEW);
        return mRoleCreateView->Show();
    }
    // Stored in the model for both ways that follow. ScreenShoot1() reads mould_id from there
    // again, long after this message is gone.
    auto& model = *RoleCreateDataModel::Instance();
    model.gender = engine::ToInt(chosen->mGender);
    model.mould_id = chosen->mould_id;
    if (!mRoleCreateData->isFirst) // only a look is wanted, which is dressed later
        return CopyLook();
    ElementModule::Instance()->CurMouldId = chosen->mould_id;
    ElementModule::Instance()->CustomData =
        Create<VantaClient::UserMouldCustomData>(); // not another look, chosen before
    mRoleCreateView->Hide();
    SelectRole(model.gender);
    SendMessage(GameCustomEvent::OPEN_CUSTOMROLE_VIEW_FROM_ROLECREATE);
}

// -- The end -----------------------------------------------------------------------------------------------------

void RoleCreateController::RoleCreate_ScreenShoot() {
    // Needs an avatar on the stage and an open request. Otherwise the message does nothing.
    auto stage = SceneRoleSceneCont::GetInstance();
    if (!stage || !stage->mRenderRole || !mRoleCreateData)
        return;
    // On a second try the model may still have the photo that was made here the first time; then
    // avatar equals photo_ and a new photo is made, since the avatar may be dressed differently by
    // now. Only an address that differs from photo_ is the user's own picture and goes to the
    // server as it is.
    const std::string& head = RoleCreateDataModel::Instance()->avatar;
    if (!head.empty() && head != photo_) // a picture of the user's own
        return TellServer();
    constexpr float Turn = 0.1f;
    stage->LookAhead(); // nobody wants a picture of the back of their head
    // The photo is made 0.1 seconds after the turn was asked for. The avatar is kept in the
    // callback, so it is the same one that was turned.
    engine::CallLater(stage->mRenderRole, Turn,
                      {this, [this, avatar = stage->mRenderRole] { ScreenShoot1(avatar); }});
}

// Cuts a square around the head out of what the camera sees. From there it goes on by callbacks:
// the picture becomes a JPEG, the JPEG is uploaded, and its address goes to RefreshUserData1(),
// which tells the server. Where one step fails, the later ones don't run.
void RoleCreateController::ScreenShoot1(const Ref<Node>& avatar) {
    auto role = avatar->GetBelow<VantaClient::CustomRoleController>();
    // Two bones give the lower and the upper end of the head. Its size on the screen can't be told
    // without both.
    auto head = role ? role->GetBonePos("Head") : nullptr;
    auto top = role ? role->GetBonePos("Bip001 HeadNub") : nullptr;
    if (!head || !top)
        return Log::Error("无头");
    constexpr float Least = 256;
    auto camera = SceneRoleSceneCont::GetInstance()->mCam->MCamera();
    const Vector3 neck = camera->WorldToScreen(head->Position()),
                  crown = camera->WorldToScreen(top->Position()), middle = (neck + crown) / 2;
    // 1.7 times the height of the head on the screen, but at least 256. A head 100 high would give
    // 170 and gets 256; one 400 high gives 680.
    const float side = std::max(1.7f * (crown.y - neck.y), Least);
    auto upload = [this](const std::string&, const Ref<engine::Texture>& picture) {
        auto bytes = engine::ReadImage(*picture).ToJpeg();
        // The bytes have been read, so the texture is freed before either way out.
        DestroyNow(picture);
        if (!bytes)
            return Log::Error(bytes.error());
        RoleCreateProxy::UploadAvatar(
            "baseHead.jpg", *bytes,
            {this,
             [this](const std::string&, const std::string& address) { RefreshUserData1(address); }},
            {mRoleCreateView, &RoleCreateView::TellRefusal});
    };
    // The square lies around the middle of the head. The last argument tells how often 256 fits
    // into its side: 1 for 256, 2 for 680. The lower limit of the side keeps it from becoming 0.
    ScreenShootManager::GetInstance()->StartScreenShoot1(
        RoleCreateDataModel::Instance()->mould_id,
        {middle.x - side / 2, middle.y - side / 2, side, side}, {this, upload}, camera,
        int(side / Least));
}

void RoleCreateController::RefreshUserData1(const std::string& image) {
    // The upload may be answered after creation has closed. Its address is dropped then.
    if (!mRoleCreateData)
        return;
    // Both get the same address, by which RoleCreate_ScreenShoot() knows its own photo again.
    RoleCreateDataModel::Instance()->avatar = photo_ = image;
    TellServer();
}

// The avatar as it was dressed. It leaves the stage when that is kept, or given up.
void RoleCreateController::KeepDressed() {
    auto leave = [this] {
        // Set before CloseView(), so that it is there when LeaveStage() takes it.
        afterStage_ = {this, &RoleCreateController::OpenHome};
        CloseView();
    };
    auto ask = [=, this](const Json&) {
        SignInWatch::GetInstance()->End(); // the user may take any time to answer
        HintBillboard::Show("提示", "保存失败，请再试一次",
                            {this, [=, this](bool again) {
                                 if (!again)
                                     return leave();
                                 // The watch was ended for the question, so it begins anew before
                                 // the next Save() wraps its callbacks in InThisAttempt(). Another
                                 // failure asks again, as often as the user agrees to try.
                                 SignInWatch::GetInstance()->Begin(
                                     {this, &RoleCreateController::ConnectServer});
                                 KeepDressed();
                             }});
    };
    CustomManager::Instance()->Save(SignInWatch::InThisAttempt(Callback<>(this, leave)),
                                    SignInWatch::InThisAttempt(Callback<Json>(this, ask)), true);
}

// Also when the user goes back to sign in.
void RoleCreateController::LeaveStage(const Callback<>& then) {
    SendMessage(GameCustomEvent::CLOSE_CHARACTER_VIEW);
    CustomManager::Instance()->Release();
    CustomManager::Instance()->ClearInstance();
    SendMessage(GameCustomEvent::CLOSE_SceneRoleSchedule_VIEW);
    // Taking afterStage_ also empties it, so OpenHome() runs once for each time it was set, and
    // leaving later on doesn't repeat it. It runs after then().
    SScenesManager::GetInstance()->OpenGame([=, next = std::exchange(afterStage_, {})] {
        then();
        next();
    });
}
