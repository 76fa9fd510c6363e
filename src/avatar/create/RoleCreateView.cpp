/*
 * Runs the page of character creation. Each step hands Enter() its texts, the parts to show and
 * what the two buttons do, and the buttons run what was set last. Choices are written to
 * RoleCreateDataModel, and moves between steps go mostly through RoleCreateController, which is
 * also told by message when the user is done. Refusals from the server come back through
 * TellRefusal() or AskNameAgain(), depending on whether the name has to be entered again.
 */
#include "avatar/create/RoleCreateView.h"

#include "account/panels/RandomName.h"
#include "account/pickers/TimePicker.h"
#include "assets/cache/ResourceUtility.h"
#include "avatar/create/RoleCreateController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/RoleCreateTags.h"
#include "avatar/create/SystemMouldController.h"
#include "avatar/record/ElementModule.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/AssetUse.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/TextLinks.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "scene/LoadController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PaintFingerController.h"
#include "ui/widgets/PictureLoader.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(RoleCreateView, brask::uikit::BaseView)

using engine::Button, engine::Label, engine::Toggle;
using PalluSDK::PalluPlatformSDK;

static RoleCreateDataModel& Chosen() { return *RoleCreateDataModel::Instance(); }
static Ref<RoleCreateController> Controller() { return RoleCreateController::GetInstance(); }

// Finds the parts by the names of their nodes, so a node that gets another name in the prefab
// needs it here too. It has to run before OnCreate() adds its handlers to them.
void RoleCreateView::FindParts() {
    auto find = [this](const char* name) { return mFrameObj->FindDeep(name); };
    mBottom = find("Bottom");
    mTitle1 = find("Title1")->Get<Label>();
    mMore = find("More")->Get<Label>();
    mBackBtn = find("backBtn")->Get<Button>();
    mNextBtn = find("NextBtn")->Get<Button>();
    mSystemMould = find("SystemMould");
    mSystemMouldController = find("systemMouldList")->Get<SystemMouldController>();
    mRandomNameRect = find("SetName");
    mRandomNameAvatar = find("Avatar")->Get<engine::Picture>();
    mRandomNameInput = find("NameInput")->Get<engine::InputField>();
    mGender = find("SelectGender");
    mRandomNameFemale = find("Female")->Get<Toggle>();
    mRandomNameMale = find("Male")->Get<Toggle>();
    mTimePickerRect = find("TimePicker");
    mTimePicker = mTimePickerRect->Get<TimePicker>();
    mTagsRect = find("Tags");
    mTags = mTagsRect->Get<RoleCreateTags>();
    mPrivatePolicy = find("PrivatePolicy");
    mPrivate_Agree = find("Agree")->Get<Toggle>();
    mErrorPop = find("Pop");
    mEndPop = find("EndPop");
}

void RoleCreateView::OnCreate() {
    BaseView::OnCreate();
    FindParts();
    auto call = [this](Callback<> action) { // a copy: the action may enter a step, which sets it
        // Back and Next ask the same taps_; a tap that it refuses is dropped.
        if (taps_.Take())
            action();
    };
    // back_ and next_ are read at the tap and not here, since Enter() sets them anew for each
    // step.
    mBackBtn->clicked.Add({this, [=, this] { call(back_); }});
    mNextBtn->clicked.Add({this, [=, this] { call(next_); }});
    mFrameObj->FindDeep("Turn")->Get<PaintFingerController>()->SingleFingerMoveAction = {
        this, [](Vector2 way) { Controller()->Preview()->RotateModel(way.x, way.y); }};

    TakeGender(mRandomNameFemale, Gender::Woman);
    TakeGender(mRandomNameMale, Gender::Man);
    mFrameObj->FindDeep("UploadImg")
        ->Get<Button>()
        ->clicked.Add({this, &RoleCreateView::PickPicture});
    mRandomNameInput->changed.Add({this, &RoleCreateView::Rename});
    mRandomNameInput->activated.Add({this, &RoleCreateView::SelectProposal});
    mFrameObj->FindDeep("RandomName")->Get<Button>()->clicked.Add({this, &RoleCreateView::Propose});
    // The field starts with a proposal, so that a user can go on without typing a name.
    Propose();

    mPrivate_Agree->changed.Add({this, &RoleCreateView::Agree});
    mPrivatePolicy->GetBelow<engine::TextLinks>(Inactive::Include)
        ->clicked.Add({this, [this](const std::string& target) {
                           // Links other than "terms" open the privacy policy.
                           SendMessage(target == "terms"
                                           ? GameCustomEvent::OPEN_TERMSOFSERVICE_VIEW_NOSELECT
                                           : GameCustomEvent::OPEN_PRICACYPOLICY_VIEW_NOSELECT);
                       }});
}

// -- The steps -----------------------------------------------------------------------------------------------

void RoleCreateView::Enter(const Step& step) {
    UILoading::Instance()->Hide();
    if (auto loading = LoadController::GetInstance())
        loading->CloseView();
    // The steps on a stage pass an empty name here, and nothing is reported for them.
    if (*step.funnel != 0)
        Funnel(step.funnel);
    ShowTranslated(mTitle1, step.title);
    ShowTranslated(mMore, step.more);
    mMore->ThisNode().SetActive(*step.more != 0);
    ShowTranslated(mNextBtn->ThisNode().Find("Label")->Get<Label>(), step.next);
    for (const auto& part :
         {mSystemMould, mRandomNameRect, mGender, mTimePickerRect, mTagsRect, mPrivatePolicy})
        part->SetActive(std::ranges::find(step.parts, part) != step.parts.end());
    next_ = step.onNext;
    back_ = step.onBack;
    mRandomNameInput->SetWrong("");
    mBackBtn->ThisNode().SetActive(bool(step.onBack));
    mNextBtn->ThisNode().SetActive(bool(step.onNext));
    mNextBtn->SetInteractable(true);
}

// Empty for a new user, for whom Enter() then hides the back button: the first character can't be
// left out.
Callback<> RoleCreateView::Leave() {
    if (Controller()->Request()->isFirst)
        return {};
    return {this, [this] {
                // Called before the view closes, since the request that holds it is there only
                // while creation is open.
                Controller()->Request()->OnBack();
                brask::uikit::UIManager::Inst()->CloseView(this);
            }};
}

void RoleCreateView::Step1() {
    Enter({"Funnel_NewUser_RoleGender_Enter",
           "请选择性别",
           "",
           "NEXT",
           {mGender},
           {this,
            [] {
                // Nothing has to be taken from the page here: the toggles wrote the gender to the
                // model when they changed.
                Controller()->ToStep2();
                PalluPlatformSDK::GetInstance()->TaEvent("create_role_sex");
                PalluPlatformSDK::GetInstance()->taUserSet(
                    Funnel("Funnel_NewUser_RoleGender",
                           {{"gender", Chosen().gender == Gender::Man ? "男" : "女"}}));
            }},
           Leave()});
}

void RoleCreateView::Step2() {
    const bool isFirst = Controller()->Request()->isFirst;
    std::vector<Ref<Node>> parts{mSystemMould};
    if (isFirst) // others have agreed already
        parts.push_back(mPrivatePolicy);
    Enter({"Funnel_NewUser_RoleModel_Enter",
           isFirst ? "Create Yourself In Quib" : "新的形象",
           "选一个形象，以后随时可以换。",
           "YES,IT'S ME!",
           parts,
           {this,
            [=, this] {
                // For one more look this is the last step. A new user goes on to the name and the
                // picture.
                if (!isFirst)
                    return SendMessage(GameCustomEvent::End_RoleCreateView);
                // Next is usable only while the box is ticked, so the tap stands for consent. It
                // is stored here too, as a box that was ticked from the start never reports a
                // change.
                Agree(true);
                Controller()->ToStep4();
                PalluPlatformSDK::GetInstance()->TaEvent("create_role_mould");
                Funnel("Funnel_NewUser_RoleModel", {{"module", Chosen().mould_id}});
            }},
           Leave()});
    // Has to follow Enter(), which makes Next usable. A new user gets it only with the box ticked.
    mNextBtn->SetInteractable(!isFirst || mPrivate_Agree->IsOn());
    SendMessage(GameCustomEvent::Refresh_RoleCreateSystemMould);
}

void RoleCreateView::Step3() {
    Enter({"Funnel_NewUser_RoleAge_Enter",
           "设置个人信息",
           "",
           "NEXT",
           {mTimePickerRect},
           {this,
            [this] {
                TakeBirth();
                Controller()->ToStep4();
                PalluPlatformSDK::GetInstance()->TaEvent("create_role_birth");
                auto date = engine::Split(Chosen().birth, "-");
                // "2001-03-09" gives three parts. A shorter text is filled up with empty ones, so
                // that reading date[2] stays within the list.
                date.resize(3);
                PalluPlatformSDK::GetInstance()->taUserSet(
                    Funnel("Funnel_NewUser_RoleAge",
                           {{"age_year", date[0]}, {"age_moon", date[1]}, {"age_day", date[2]}}));
            }},
           {this, [] { Controller()->ToStep2(); }}});
}

void RoleCreateView::Step4() {
    Enter({"Funnel_NewUser_RoleAvatar_Enter",
           "名字和头像",
           "大家会这样叫你。",
           "NEXT",
           {mRandomNameRect, mGender},
           {this,
            [this] {
                // Only a new user is asked for interests. For others the name and the picture are
                // the end.
                if (Controller()->Request()->isFirst)
                    Step6();
                else
                    SendMessage(GameCustomEvent::End_RoleCreateView);
            }},
           {this, [] { Controller()->ToStep2(); }}});
    // The step is also entered on the way back from the tags and after a refused name, so it shows
    // what the model has already.
    VantaClient::ResourceUtility::SetWebIcon(mRandomNameAvatar, Chosen().avatar);
    (Chosen().gender == Gender::Man ? mRandomNameMale : mRandomNameFemale)->SetOn(true);
    // Comes after Enter() and locks Next again if the field is blank.
    Rename(mRandomNameInput->Text());
}

void RoleCreateView::Step6() {
    Enter({"Funnel_NewUser_RoleAvatar_Enter",
           "",
           "",
           "NEXT",
           {mTagsRect},
           {this,
            [this] {
                // RoleCreateTags has kept interest up to date with each tap, so it can be read
                // from the model.
                Funnel("Funnel_NewUser_InterestsSelect", {{"interests", Chosen().interest}});
                SendMessage(GameCustomEvent::End_RoleCreateView);
                SendMessage(GameCustomEvent::ON_OPEN_NEW_JUMP_VIEW);
            }},
           {this, [] { Controller()->ToStep4(); }}});
    mTags->Show();
}

// -- What they ask -------------------------------------------------------------------------------------------

void RoleCreateView::OpenSystemMouldList() {
    // The cells are made once, and after that only updated. While the list is empty, each call
    // tries again with the looks that SystemMouldDict has by then.
    if (!mSystemMouldController->IsEmpty())
        return mSystemMouldController->UpdateItem();
    auto looks = List<Shared<VantaClient::UserMouldSystem>>::Empty();
    for (const auto& [id, look] : VantaClient::ElementModule::Instance()->SystemMouldDict)
        looks.push_back(look);
    mSystemMouldController->InstantiateData(looks);
}

// Taking the consent back is stored as well, and locks Next.
void RoleCreateView::Agree(bool agrees) {
    mNextBtn->SetInteractable(agrees);
    GameTool::SetInt("AgreePrivacyPolicy", agrees);
}

// Date and age are read together, so that the model doesn't get a new date with an old age.
void RoleCreateView::TakeBirth() {
    Chosen().birth = mTimePicker->GetDateStr();
    Chosen().age = engine::ToInt(mTimePicker->GetAgeVal());
}

// The toggle that goes off is ignored, so the gender comes from the one that goes on, whichever
// reports first.
void RoleCreateView::TakeGender(const Ref<Toggle>& toggle, int gender) {
    toggle->changed.Add({this, [gender](bool isOn) {
                             if (isOn)
                                 Chosen().gender = gender;
                         }});
}

// A name of nothing but spaces locks Next. The model gets the text as it was typed, with any
// spaces around it. A new text also takes away the mark of a refused one.
void RoleCreateView::Rename(const std::string& name) {
    Chosen().nick_name = name;
    mRandomNameInput->SetWrong("");
    mNextBtn->SetInteractable(!engine::Trim(name).empty());
}

void RoleCreateView::Propose() {
    mRandomNameInput->Deactivate(); // the dice lie in the field, and a tap on them opens it
    // Kept so that SelectProposal() can tell an untouched proposal from a name the user has typed.
    proposal_ = RandomName::GetRandomName();
    mRandomNameInput->SetText(proposal_);
}

// Selected, the proposal goes with the first letter typed. A frame later, since the finger still sets the caret.
void RoleCreateView::SelectProposal() {
    if (mRandomNameInput->Text() == proposal_)
        engine::CallLater(mRandomNameInput, 0, {mRandomNameInput, &engine::InputField::SelectAll});
}

void RoleCreateView::PickPicture() {
    Funnel("Funnel_NewUser_NewUser_RoleAvatar_EditAvatar_Click");
    engine::Device::PickPicture(Translated("选择图片"), {this, &RoleCreateView::TakePicture});
}

void RoleCreateView::TakePicture(const std::string& path) {
    Funnel("Funnel_NewUser_NewUser_RoleAvatar_EditAvatar_Success", {{"avatar", path}});
    // Without a path there is nothing to read, and the picture on the page stays.
    if (path.empty())
        return;
    engine::Image::ReadLater(path, engine::Image::ForScreens, {this, &RoleCreateView::SendPicture});
}

// Shows the picture before the server has it, so that the user needn't wait. The model gets the
// address only when the upload has worked.
void RoleCreateView::SendPicture(const Result<engine::Image>& picture) {
    if (!picture)
        return OpenErrorPop("打不开这张图片");
    auto bytes = picture->ToJpeg();
    // The JPEG is made before anything on the page changes, so a failure here leaves the old
    // picture in place.
    if (!bytes)
        return Log::Error(bytes.error());
    PictureLoader::Show(mRandomNameAvatar, "", DownType::Texture); // the look's may still come
    auto shown = engine::MakeTexture(*picture);
    mRandomNameAvatar->SetTexture(shown);
    engine::LetGoOf(shown); // with the page
    Funnel("Funnel_UploadAvatar_start");
    // The callback for success isn't tied to the view, so the address is kept even if the page has
    // closed meanwhile. The one for failure changes the page and is tied to it.
    RoleCreateProxy::UploadAvatar(
        "baseHead.jpg", *bytes,
        [](const std::string&, const std::string& address) {
            Funnel("Funnel_UploadAvatar_success");
            Chosen().avatar = address;
        },
        {this, [this](const Json& reply) {
             Funnel("Funnel_UploadAvatar_fail",
                    {{"code", reply["code"].AsText()}, {"message", reply["message"].AsText()}});
             // The model still has the address from before this upload, so the page goes back to
             // that picture.
             VantaClient::ResourceUtility::SetWebIcon(mRandomNameAvatar, Chosen().avatar);
             TellRefusal(reply);
         }});
}

// -- On top --------------------------------------------------------------------------------------------------

void RoleCreateView::OpenErrorPop(const std::string& msg) {
    // This is either the slide of an earlier message or the wait that follows it. Left running,
    // that wait would hide the new message too early.
    errorPopTween.Kill();
    mErrorPop->SetActive(true);
    ShowTranslated(mErrorPop->GetBelow<Label>(Inactive::Include), msg);
    constexpr float Way = 300;
    auto& place = mErrorPop->Rectangle();
    place.SetAnchoredPosition({});
    // Moves the message by 300 in half a second, so it is at 150 when t is 0.5. Then it stands for
    // one second before it is hidden.
    errorPopTween = engine::StartTween(
        mErrorPop, 0.5f, [&place](float t) { place.SetAnchoredPosition({0, Way * t}); });
    errorPopTween.OnComplete(
        {this, [this] {
             errorPopTween =
                 engine::CallLater(mErrorPop, 1, {this, [this] { mErrorPop->SetActive(false); }});
         }});
}

// A refusal with an empty message gets a general text, so that the user doesn't see an empty box.
static std::string ReasonOf(const Json& refusal) {
    std::string reason = refusal["message"].AsText();
    return reason.empty() ? "保存失败，请再试一次" : reason;
}

void RoleCreateView::TellRefusal(const Json& reply) {
    if (reply.IsNull())
        return; // without an answer the user was told already
    if (IsShow())
        OpenErrorPop(ReasonOf(reply));
    else // the avatar editor lies over this page
        Toast(ReasonOf(reply));
}

// Leads back to the name with the reason next to it. Without a reply, or with the page hidden,
// there is no field to mark, and TellRefusal() takes over.
void RoleCreateView::AskNameAgain(const Json& reply) {
    if (reply.IsNull() || !IsShow())
        return TellRefusal(reply);
    // Has to come before the mark is set, since both Enter() and Rename() clear it.
    Step4();
    mRandomNameInput->SetWrong(Translated(ReasonOf(reply)));
}

void RoleCreateView::OpenEndPop(const Callback<>& toHomeCb, const Callback<>& toFaceCb) {
    // Takes off the handlers of an earlier opening. Otherwise one tap would run the old callback
    // as well as the new one.
    CloseEndPop();
    mEndPop->SetActive(true);
    for (const auto& [name, chosen] : {std::pair{"startBtn", toHomeCb}, {"continueBtn", toFaceCb}})
        mEndPop->FindDeep(name)->Get<Button>()->clicked.Add({this, [this, chosen] {
                                                                 CloseEndPop();
                                                                 chosen();
                                                             }});
}

void RoleCreateView::CloseEndPop() {
    // Hidden buttons are included, because OpenEndPop() calls this while the box may still be
    // hidden. All buttons below it are cleared, so a handler added to one of them elsewhere would
    // be lost too.
    for (const auto& button : mEndPop->GetAllBelow<Button>(Inactive::Include))
        button->clicked.Clear();
    mEndPop->SetActive(false);
}
