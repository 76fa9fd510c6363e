/*
 * Gathers how a painted garment is to be uploaded and starts the upload. All choices go into one
 * ClothUploadTempleData, which this page shares with its pop-up for price and style. OnActive
 * makes that object the first time only, and the controls then write straight into it. Confirm
 * passes it to the controller to be checked before the upload begins. While isBusy_ is set,
 * neither confirming nor going back does anything.
 */
#include "ugc/cloth/UICreateClothUploadView.h"

#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "ugc/cloth/ClothUploadTempleData.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/cloth/UIUploadPopView.h"
#include "ugc/create/ElementReplies.h"

DESCRIBE(UICreateClothUploadView, brask::uikit::BaseView)

void UICreateClothUploadView::OnCreate() {
    BaseView::OnCreate();
    auto find = [this](const char* name) { return mFrameObj->FindDeep(name); };
    mSelfToggle = find("selfBtn")->Get<engine::Toggle>();
    mSellToggle = find("sellBtn")->Get<engine::Toggle>();
    mLimitInput = find("limitInput")->Get<engine::InputField>();
    mSellTypeDropdown = find("Dropdown")->Get<engine::DropDown>();
    mConfirmBtn = find("confirmBtn")->Get<engine::Button>();
    sale_ = find("pop");
    mUploadPop = sale_->Get<UIUploadPopView>();
    // One listener is enough for both ways: turning the sell toggle off brings
    // SelectSellUpload(false), which is the choice for oneself.
    mSellToggle->changed.Add({this, &UICreateClothUploadView::SelectSellUpload});
    mLimitInput->changed.Add(
        {this, [this](const std::string& text) { tempData->sell_num = engine::ToInt(text); }});
    mConfirmBtn->clicked.Add({this, &UICreateClothUploadView::Confirm});
    for (const char* back : {"Behind", "backBtn"})
        find(back)->Get<engine::Button>()->clicked.Add(
            {this, &UICreateClothUploadView::BackToEditClothView});
    BindMsg(GameCustomEvent::SELECT_CLOTHSTYLE, {this, &UICreateClothUploadView::OnStyleChange});
}

// Whoever goes back to the painting for a while finds here what they chose.
void UICreateClothUploadView::OnActive() {
    BaseView::OnActive();
    ParentHolder()->SetLastSibling();
    if (!tempData)
        Begin();
    // An empty dropdown means that no types have come yet, so they are asked for again each time
    // the page opens until there are some.
    if (mSellTypeDropdown->Options().empty())
        InitSellType();
}

void UICreateClothUploadView::Begin() {
    tempData = Create<ClothUploadTempleData>();
    sale_->SetActive(true); // it has to run once before it is told anything
    mUploadPop->Begin(tempData);
    mLimitInput->SetText(ToText(tempData->sell_num));
    mSelfToggle->SetOnSilently(true);
    // Hides the pop-up again after its start and sets is_cell to 0, to match the self toggle,
    // which was turned on silently.
    SelectSellUpload(false);
}

void UICreateClothUploadView::SetBusy(bool busy) {
    isBusy_ = busy;
    mConfirmBtn->SetBusy(busy);
}

void UICreateClothUploadView::InitSellType() {
    auto model = UICreateClothDataModel::Get();
    if (auto types =
            model->Find<Shared<ElementUgcTypesResponse>>(UICreateClothDataModel::ClothType))
        RenderDropdown(types);
    else
        model->UpdateClothType({this, &UICreateClothUploadView::RenderDropdown});
}

void UICreateClothUploadView::RenderDropdown(const Shared<ElementUgcTypesResponse>& clothdata) {
    List<std::string> names;
    for (const auto& type : clothdata->element_sell_types)
        names.push_back(type->sell_type_name);
    mSellTypeDropdown->SetOptions(names);
}

void UICreateClothUploadView::SelectSellUpload(const bool& isOn) {
    tempData->is_cell = int(isOn);
    sale_->SetActive(isOn);
}

void UICreateClothUploadView::OnStyleChange(const Any& data) {
    // The message has to carry a Shared<ElementStyleType> that isn't null, as the pop-up reads its
    // name and id at once.
    mUploadPop->OnStyleChange(data.As<Shared<ElementStyleType>>());
}

void UICreateClothUploadView::Confirm() {
    auto controller = UICreateClothController::Instance();
    // A second tap during an upload must not start another one.
    if (isBusy_)
        return;
    if (controller->CheckUpload(tempData))
        controller->Upload();
    else
        Log::Info("未填全信息，无法上传!");
}

// What is on its way can't be called back.
void UICreateClothUploadView::BackToEditClothView() {
    if (isBusy_)
        return;
    // Hiding leaves tempData in place, so the next OnActive skips Begin.
    Hide();
    SendMessage(GameCustomEvent::OPEN_CREATE_EDITCLOTH_VIEW);
}
