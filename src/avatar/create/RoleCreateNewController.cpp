/*
 * Shows a single page on which a name, an age, a gender and a look are picked for a new character.
 * The controller holds the request while the page is open and drops it when the view is destroyed.
 * The view lists the looks for the gender in mGender and asks the server for them when
 * ElementModule has none. A typed name and a confirmed age go into RoleCreateNewDataModel at once;
 * the look and the gender wait for setModel(), which then closes the page.
 */
#include "avatar/create/RoleCreateNewController.h"

#include "account/panels/RandomName.h"
#include "account/pickers/TimePicker.h"
#include "assets/cache/ResourceUtility.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RoleCreateNewDataModel, brask::uikit::BaseModel)
DESCRIBE(RoleCreateNewView, brask::uikit::BaseView)
DESCRIBE(RoleCreateNewController, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent, brask::uikit::UIManager;
using engine::Button, engine::Toggle;
using VantaClient::ElementModule, VantaClient::WebRequestUtility;

Ref<RoleCreateNewDataModel> RoleCreateNewDataModel::Instance() {
    static engine::PerWorld<Ref<RoleCreateNewDataModel>> instance;
    if (!*instance)
        *instance = Create<RoleCreateNewDataModel>();
    return *instance;
}

// -- Opening it ------------------------------------------------------------------------------------------------

void RoleCreateNewController::Init() {
    BaseController::Init();
    _inst = this;
}

void RoleCreateNewController::open_RoleCreateNewView(const Any& data) {
    // Data of another type and a null request both open nothing.
    auto request = data.TryAs<Shared<RoleCreateData>>().value_or(nullptr);
    if (!request)
        return;
    mRoleCreateNewData = request;
    // The model outlives the page, so the look of an earlier visit is dropped here. The name and
    // the age stay.
    RoleCreateNewDataModel::Instance()->mould_id.clear();
    if (UIManager::Open(roleCreateNewView, EnumUIView::RoleCreateNewView)) {
        roleCreateNewView->ListenerViewEvent(
            EnumViewEvent::OnViewDestroy, {this, &RoleCreateNewController::OnViewDestroyHandler});
    }
    roleCreateNewView->OpenView();
}

void RoleCreateNewController::OnViewDestroyHandler() {
    // With both dropped, RoleCreateNewData() gives null until the next request comes.
    roleCreateNewView = nullptr;
    mRoleCreateNewData = nullptr;
}

// -- The page --------------------------------------------------------------------------------------------------

void RoleCreateNewView::OnCreate() {
    BaseView::OnCreate();
    auto find = [this](const char* name) { return mFrameObj->FindDeep(name); };
    mRandomNameInput = find("Input")->Get<engine::InputField>();
    mAge = find("AgeSelect")->GetBelow<engine::Label>(Inactive::Include);
    mWomanBtn = find("womanBtn")->Get<Toggle>();
    mManBtn = find("manBtn")->Get<Toggle>();
    mTimePicker = find("TimePicker")->Get<TimePicker>();
    zaoxingBK = find("zaoxingBK");
    looks_ = find("zaoxingItem")->Parent();
    zaoxingItem = find("zaoxingItem");
    find("AgeSelect")->Get<Button>()->clicked.Add({this, &RoleCreateNewView::OpenTimePicker});
    find("RandomBtn")->Get<Button>()->clicked.Add({this, [this] {
                                                       mRandomNameInput->SetText(
                                                           RandomName::GetRandomName());
                                                   }});
    find("NextBtn")->Get<Button>()->clicked.Add({this, &RoleCreateNewView::setModel});
    mRandomNameInput->changed.Add({this, &RoleCreateNewView::changName});
    RandomName::LoadNameText();
    choseGender();
}

void RoleCreateNewView::OpenView() { zaoxingFun(); }

void RoleCreateNewView::zaoxingFun() {
    constexpr float Aside = 40;
    auto list = zaoxingBK->Child(0);
    // A slide still running from an earlier opening would move the same list, so it is ended
    // first.
    engine::KillTweens(list);
    // At t = 0 the list stands at x = 40, at t = 0.25 at x = 30, and at t = 1 it is in its place.
    engine::StartTween(list, 1, [&place = list->Rectangle()](float t) {
        place.SetAnchoredPosition({Aside * (1 - t), 0});
    });
    OpenzaoxingList();
}

void RoleCreateNewView::OpenzaoxingList() {
    const auto* looks = ElementModule::Instance()->SystemMouldImageList.Get(mGender);
    // Without looks for this gender the old cells stay, and the method runs again once the answer
    // is there. If Woman was asked for and the user has switched to Man since, the answer for
    // Woman draws nothing.
    if (!looks)
        return WebRequestUtility::UserMouldSystem(mGender, {this, [this, asked = mGender] {
                                                                if (asked == mGender)
                                                                    OpenzaoxingList();
                                                            }});
    // Goes through a copy of the children, so that destroying them can't disturb the loop. The
    // pattern has to stay, as the new cells are copied from it.
    for (const auto& child : std::vector(looks_->Children()))
        if (child != zaoxingItem)
            Destroy(child);
    mModel_id.clear();
    for (const auto& look : *looks) {
        auto cell = zaoxingItem->Copy(looks_);
        cell->SetActive(true);
        VantaClient::ResourceUtility::SetWebIcon(cell->Find("icon")->Get<engine::Picture>(),
                                                 std::string(look->mould_icon) + ".png");
        // Only the toggle that goes on writes the id, so it doesn't matter whether the old one
        // goes off before or after it.
        cell->Get<Toggle>()->changed.Add({this, [this, id = std::string(look->mould_id)](bool on) {
                                              if (on)
                                                  mModel_id = id;
                                          }});
        // The first cell switches itself on. Its handler is in place by then and fills mModel_id,
        // so the later cells stay off.
        if (mModel_id.empty())
            cell->Get<Toggle>()->SetOn(true);
    }
}

// Hooks up both toggles, once, from OnCreate(). A toggle that goes off and a tap on the gender
// already shown are ignored, so the list is built again only for a real switch.
void RoleCreateNewView::choseGender() {
    for (const auto& [button, gender] :
         {std::pair{mWomanBtn, Gender::Woman}, {mManBtn, Gender::Man}})
        button->changed.Add({this, [this, gender = int(gender)](bool on) {
                                 if (!on || gender == mGender)
                                     return;
                                 mGender = gender;
                                 OpenzaoxingList();
                             }});
}

void RoleCreateNewView::changName(const std::string& name) {
    RoleCreateNewDataModel::Instance()->nick_name = name;
}

void RoleCreateNewView::OpenTimePicker() {
    mTimePicker->ThisNode().SetActive(true);
    mTimePicker->CancelAction = {this, &RoleCreateNewView::CloseTimePicker};
    mTimePicker->ConfirmAction = {this, [this](const std::string& age) {
                                      CloseTimePicker();
                                      // The model gets the age as a number, the label the text
                                      // just as the picker gave it.
                                      RoleCreateNewDataModel::Instance()->age = engine::ToInt(age);
                                      mAge->SetText(age);
                                  }};
}

void RoleCreateNewView::CloseTimePicker() {
    mTimePicker->ThisNode().SetActive(false);
    mTimePicker->CancelAction = {};
    mTimePicker->ConfirmAction = {};
}

// Takes the name from the field once more, whatever changName() has stored. The look stays empty
// if none could be listed yet. All is copied before the view closes, since the choices are kept in
// the view itself.
void RoleCreateNewView::setModel() {
    auto& model = *RoleCreateNewDataModel::Instance();
    model.nick_name = mRandomNameInput->Text();
    model.mould_id = mModel_id;
    model.gender = mGender;
    UIManager::Inst()->CloseView(this);
}
