/*
 * Leads the user through making an avatar, from the opening of the view to the home page or a
 * guide room. Messages bound in Init drive it, and the choices are read from the shared
 * RoleCreateDataModel. OnRoleCreateView keeps the request, whose isFirst decides the end:
 * EndRoleCreate either copies a look for the one who asked, or goes on through TellServer,
 * TakeUserInfo, ConnectServer and EnterWorld, each needing what the one before has done. Closing
 * the view clears view and request, so callbacks that come late have to test for them.
 */
#include "avatar/create/RoleCreateController.h"

#include "account/FirstScene.h"
#include "account/SignInWatch.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/RoleCreateView.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/SaveData.h"
#include "config/GameDefine.h"
#include "engine/files/Content.h"
#include "engine/scene/Tween.h"
#include "hub/HomeTab.h"
#include "hub/NewMainController.h"
#include "hub/stage/Home3DMainManager.h"
#include "net/http/SharedCall.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "room/PlayerSync.h"
#include "scene/LoadController.h"
#include "server/NetworkController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RoleCreateController, brask::uikit::BaseController)

using brask::uikit::Emvc, brask::uikit::EnumViewEvent, brask::uikit::UIManager;
using PalluSDK::PalluPlatformSDK;
using VantaClient::CustomRoleController, VantaClient::ElementModule;

static RoleCreateDataModel& Chosen() { return *RoleCreateDataModel::Instance(); }

void RoleCreateController::Init() {
    BaseController::Init();
    _inst = this;
    mPreview = Create<RolePreview>();
    BindMsg(GameCustomEvent::Open_RoleCreateView, {this, &RoleCreateController::OnRoleCreateView});
    BindMsg(GameCustomEvent::Refresh_RoleCreateSystemMould,
            {this, &RoleCreateController::RefreshSystemMould});
    // A message without a number counts as Woman.
    BindMsg(GameCustomEvent::Select_RoleCreate_Role,
            {this, [this](const Any& gender) {
                 SelectRole(gender.TryAs<int>().value_or(Gender::Woman));
             }});
    BindMsg(GameCustomEvent::End_RoleCreateView, {this, &RoleCreateController::EndRoleCreate});
    BindMsg(GameCustomEvent::Cloth_RoleCreate_Role, {this, [this] { mPreview->ChangeCloth(); }});
    FollowStage();
}

// -- Opening -------------------------------------------------------------------------------------------------

void RoleCreateController::OnRoleCreateView(const Any& data) {
    Funnel("Funnel_NewUser_RoleCreateView");
    auto request = data.TryAs<Shared<RoleCreateData>>().value_or(nullptr);
    if (!request)
        return;
    if (request->isFirst)
        PalluPlatformSDK::GetInstance()->TaEvent("Funnel_NewUser_OpenUI_RoleCreateView");
    mRoleCreateData = request;
    // Left from an earlier opening, these would pass for choices made now. Other choices, such as
    // gender and nick_name, aren't reset here.
    Chosen().mould_id.clear();
    Chosen().avatar.clear();
    Chosen().interest.clear();
    // What is hidden in this branch comes back in OnViewDestroyHandler, which the listener calls.
    if (UIManager::Open(mRoleCreateView, EnumUIView::RoleCreateView)) {
        mRoleCreateView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                           {this, &RoleCreateController::OnViewDestroyHandler});
        // Remembered, so that closing switches the hub's avatar on again only if it was switched
        // off here.
        auto hub = NewMainController::GetInstance(); // whose avatar stands where this one will
        isInHub_ = hub && hub->IsShown();
        if (isInHub_)
            Home3DMainManager::GetInstance()->SetEnable(false);
        hub_.HideButtons(); // the hub's buttons would hide the stage
    }
    // A stage that is already there tells at which point the view goes on. Without one the preview
    // opens its own scene, and Step2 follows when that calls back.
    if (auto stage = SceneRoleSceneCont::GetInstance())
        mRoleCreateView->BackBtn_RoleCreateFun(stage->MSceneRoleSelectType());
    else
        mPreview->OpenSceneGo({this, &RoleCreateController::ToStep2});
}

// Undoes what OnRoleCreateView did. The request is cleared here, by which CopyLook knows that its
// reply comes too late. isInHub_ is reset at once and its old value goes along in `seeHub`, so a
// new opening can't change what this closing still has to do.
void RoleCreateController::OnViewDestroyHandler() {
    mRoleCreateView = nullptr;
    mRoleCreateData = nullptr;
    mPreview->Release();
    hub_.Show();
    auto seeHub = [isInHub = std::exchange(isInHub_, false)] {
        if (isInHub)
            Home3DMainManager::GetInstance()->SetEnable(true);
    };
    if (SceneRoleSceneCont::GetInstance())
        LeaveStage(seeHub);
    else
        seeHub();
}

void RoleCreateController::CloseView() {
    if (mRoleCreateView)
        UIManager::Inst()->CloseView(mRoleCreateView);
}

// The file is read only while the dictionary is empty. When reading or parsing fails, the list
// isn't opened and the dictionary stays empty, so the next message tries again. Of two rows with
// the same mould_id the later one counts.
void RoleCreateController::RefreshSystemMould() {
    auto& looks = ElementModule::Instance()->SystemMouldDict;
    if (looks.empty()) {
        Funnel("Funnel_NewUser_UserMouldSystem_Start");
        auto text = engine::Content::Read("DataTable/mouldSystem.json");
        if (!text)
            return Log::Error(text.error());
        auto rows = Json::Parse(*text);
        if (!rows)
            return Log::Error(rows.error());
        for (const auto& look : SharedCall::Rows<VantaClient::UserMouldSystem>(*rows))
            looks[look->mould_id] = look;
        Funnel("Funnel_NewUser_UserMouldSystem_Success");
    }
    if (mRoleCreateView)
        mRoleCreateView->OpenSystemMouldList();
}

// Sets the gender of the look, both in the choices and in the data being edited. The `gender` that
// EndRoleCreate checks is another field and stays as it is.
void RoleCreateController::SelectRole(int gender) {
    Chosen().mould_gender = gender;
    ElementModule::Instance()->CustomData->mould_gender = gender;
}

// -- The steps -----------------------------------------------------------------------------------------------

void RoleCreateController::ToStep1() {
    Funnel("Funnel_NewUser_RoleLoadComplete");
    if (mRoleCreateView)
        mRoleCreateView->Step1();
}
void RoleCreateController::ToStep2() {
    // The scene may call back after the view has been closed.
    if (mRoleCreateView)
        mRoleCreateView->Step2();
}
void RoleCreateController::ToStep3() {
    if (mRoleCreateView)
        mRoleCreateView->Step3();
}
void RoleCreateController::ToStep4() {
    if (mRoleCreateView)
        mRoleCreateView->Step4();
}

// Passes the chosen avatar on to the character view. HandOver has to come before CloseView,
// because the end of the view releases the preview. Without a finished avatar the view stays open.
void RoleCreateController::ToCharacterTween() {
    PalluPlatformSDK::GetInstance()->TaEvent("create_role_name");
    Funnel("Funnel_NewUser_RoleAvatar");
    auto avatar = mPreview->Avatar(Chosen().gender);
    auto role = avatar ? avatar->GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
    if (!role)
        return;
    constexpr float Aside = 0.087f;
    auto manager = CustomManager::Instance();
    manager->testPlayer = role;
    const auto head = role->GetBonePos("Head");
    // Where the head will be once the avatar has moved to x = Aside. With the head at 0.51 and the
    // avatar at 0.5 that is 0.01 + 0.087 = 0.097; without a head bone it is Aside alone.
    manager->camera.createCameraX =
        head ? head->Position().x - avatar->Position().x + Aside : Aside;
    for (int gender : {Gender::Man, Gender::Woman})
        if (auto person = mPreview->Avatar(gender))
            person->SetActive(person == avatar);
    Vector3 place = avatar->Position();
    engine::MoveTo(avatar, {Aside, place.y, place.z}, 0.5f);
    mPreview->HandOver();
    CloseView();
    SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, true);
}

void RoleCreateController::OpenEndPop() {
    if (mRoleCreateView)
        mRoleCreateView->OpenEndPop({this,
                                     [this] {
                                         CloseView();
                                         SendMessage(GameCustomEvent::OPEN_HOME_VIEW,
                                                     HomeTab::home);
                                     }},
                                    {this, [this] {
                                         CloseView();
                                         SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, true);
                                     }});
}

void RoleCreateController::OnOpenNewJumpView() {
    UIManager::Inst()->PushView(EnumUIView::NewJumpView);
}

// -- The end -------------------------------------------------------------------------------------------------

void RoleCreateController::EndRoleCreate() {
    if (!mRoleCreateView)
        return;
    if (!mRoleCreateData->isFirst) // only a look is wanted: the user has a name
        return CopyLook();
    // One complaint at a time, gender first. A name of nothing but blanks counts as empty.
    if (Chosen().gender == Gender::Both)
        return mRoleCreateView->OpenErrorPop("请选择性别");
    if (engine::Trim(Chosen().nick_name).empty())
        return mRoleCreateView->OpenErrorPop("请输入昵称");
    TellServer();
}

void RoleCreateController::CopyLook() {
    // The request is kept to compare with the current one: a reply meant for an earlier opening
    // must not close a later one.
    auto finish = [this, request = mRoleCreateData](const Shared<MouldSystemCopyData>& copy) {
        if (request != mRoleCreateData)
            return; // closed, or opened anew for something else
        request->OnCreateComplete(copy);
        CloseView();
    };
    auto refused = [view = mRoleCreateView](const Json& reply) {
        view->TellRefusal(reply);
        if (auto stage = SceneRoleSceneCont::GetInstance())
            stage->SetSceneRoleType(SceneRoleSelectType::SelectRole); // with its boards
    };
    RoleCreateProxy::MouldSystemCopy(Chosen().mould_id, {this, finish}, {mRoleCreateView, refused});
}

// When it can't be told, everything stays as it is, and the user can try again.
void RoleCreateController::TellServer() {
    // ShowWay comes first, since it begins the attempt to which InThisAttempt ties both replies.
    // Trying again runs this whole method anew.
    ShowWay("Login  WEB Server...", 0.2f, {this, &RoleCreateController::TellServer});
    Funnel("Funnel_UserInfoSet_start");
    RoleCreateProxy::UserInfoSet(
        Chosen(),
        SignInWatch::InThisAttempt(
            Callback<Shared<UserInfoSetData>>(this,
                                              [this](const Shared<UserInfoSetData>& info) {
                                                  Funnel("Funnel_UserInfoSet_success");
                                                  // Before connecting, because EnterWorld reads avatar
                                                  // and nickname from the account data filled here.
                                                  TakeUserInfo(*info);
                                                  ConnectServer();
                                              })),
        SignInWatch::InThisAttempt(Callback<Json>(this, [this](const Json& reply) {
            // The loading view has to go first, so that the user can see the question for another
            // name.
            EndWay();
            mRoleCreateView->AskNameAgain(reply);
            Funnel("Funnel_UserInfoSet_fail",
                   {{"code", reply["code"].AsText()}, {"message", reply["message"].AsText()}});
        })));
}

// Nobody waits without a way out; going back closes this.
void RoleCreateController::ShowWay(const std::string& step, float part, const Callback<>& again) {
    // Sent before the controller is asked for, which may still be missing; then the step just
    // isn't shown. `part` is how far along the way is: 0.2 while the server is told, 0.8 while
    // connecting.
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
    SignInWatch::GetInstance()->Begin(again);
    if (auto loading = LoadController::GetInstance())
        loading->ShowStep(step, part);
}

void RoleCreateController::EndWay() {
    SignInWatch::GetInstance()->End();
    if (auto loading = LoadController::GetInstance())
        loading->CloseView();
}

// Takes over what the server answered, not what was chosen, so later readers of the account see
// the values as the server has them.
void RoleCreateController::TakeUserInfo(const UserInfoSetData& info) {
    auto& user = *MainAccountData::Instance()->userBase;
    user.nickname = info.nickname;
    user.cnickname = info.cnickname;
    user.avatar = info.avatar;
    user.gender = info.gender;
    user.age = info.age;
    user.country = info.country;
    user.province = info.province;
    user.city = info.city;
    user.mould_id = info.mould_id;
    MainAccountData::Instance()->user_base.Set("interest", std::string(info.interest));
    *MainAccountData::Gender = std::string(info.gender);
    ElementModule::Instance()->CurMouldId = info.mould_id;

    if (SceneRoleSceneCont::GetInstance())
        return; // the dressed avatar is saved by KeepDressed
    // The chosen look, since the avatar may still be dressing.
    const auto* chosen = ElementModule::Instance()->SystemMouldDict.Get(Chosen().mould_id);
    // An unknown or unreadable look isn't put on; the account data above are taken all the same.
    if (!chosen || !VantaClient::CustomRoleCreater::Read((*chosen)->mould_data->mould_wear))
        return;
    // A copy, because the dictionary's entry is shared with the list of looks, and the gender set
    // here would change it there too. It is worn under the id from the server, not under that of
    // the chosen look.
    auto look = engine::Clone((*chosen)->mould_data);
    look->mould_gender = Chosen().mould_gender;
    ElementModule::WearNow(info.mould_id, look);
}

// Trying again from here repeats only the connection; the user info has been accepted and isn't
// sent a second time.
void RoleCreateController::ConnectServer() {
    ShowWay("Connect  Socket ...", 0.8f, {this, &RoleCreateController::ConnectServer});
    Funnel("Funnel_ConnectServer_Request");
    NetworkController::GetInstance()->ConnectServer({this, &RoleCreateController::EnterWorld});
}

void RoleCreateController::EnterWorld() {
    PlayerSync::ChangeUserBase(MainAccountData::Instance()->userBase->avatar,
                               MainAccountData::Instance()->userBase->nickname);

    auto analytics = PalluPlatformSDK::GetInstance();
    analytics->TaEvent_Register();
    // One object for the event and the user's properties, so both report the same values. The id
    // is that of the chosen look, not the one the server gave.
    Json role = Json::Object({{"model_id", std::string(Chosen().mould_id)},
                              {"sex", Chosen().gender},
                              {"birth", Chosen().birth}});
    analytics->TaEvent("create_role", role);
    analytics->TaEvent_af(AppsFlyerEvent::create_role_complete);
    analytics->taUserSet(role);

    // With a stage the rest is left to KeepDressed, and the view isn't closed at this point.
    if (SceneRoleSceneCont::GetInstance())
        return KeepDressed();
    CloseView();
    // An empty name means that there is no guide room, and home opens directly. Otherwise OpenHome
    // goes along as a callback.
    std::string room = FirstScene::GuideRoom();
    if (room.empty())
        OpenHome();
    else
        FirstScene::EnterGuideRoom(room, {}, {this, &RoleCreateController::OpenHome});
}

void RoleCreateController::OpenHome() {
    // The loading view that ConnectServer opened is still up when home follows directly.
    EndWay();
    // Both are needed: the switch in GameDefine and a new account. Otherwise the usual home tab
    // opens.
    bool toNewMain = GameDefine::ISUSERNEWMAIN && MainAccountData::Instance()->is_new;
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW_FIRST,
                toNewMain ? HomeTab::newmain : HomeTab::home);
    // Pushed after the message for home, so that it comes on top of it.
    if (!MainAccountData::Instance()->scene_special_jump.empty()) // there are rooms for new users
        OnOpenNewJumpView();
}
