/*
 * Lists the ready-made looks for the user's gender and saves a copy of the tapped one. A tap
 * starts a chain: CreateNewImageCard fetches the look's full data, Keep copies it into a new mould
 * and saves that, and Finish closes the form and selects the current look. curSelect is set while
 * the chain runs; GiveUp clears it after a failed step, so that another look can be tapped.
 */
#include "avatar/formshell/SelectSystemCardForm.h"

#include "avatar/CustomManager.h"
#include "avatar/formshell/CommonList.h"
#include "avatar/formshell/UIExtension.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/controls/Button.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/widgets/PictureLoader.h"

namespace VantaClient {

DESCRIBE(SelectSystemCardForm, UGuiForm, FIELDS(SystemList, CloseBtn), METHODS(TryToClose))

int SelectSystemCardForm::OfferedGender() {
    return Gender::BodyFor(ElementModule::Instance()->CustomData->mould_gender);
}

// Ready-made looks, and copies of them, name the picture without its ending.
void SelectSystemCardForm::ShowPicture(const Ref<engine::Picture>& picture,
                                       const UserMouldImageData& look) {
    const std::string icon = look.mould_icon;
    // The icon "a" becomes "a.png", while "a.jpg" has a dot and is kept. An empty name stays empty
    // instead of turning into ".png".
    PictureLoader::Show(picture, icon.empty() || icon.contains('.') ? icon : icon + ".png",
                        DownType::Texture);
}

void SelectSystemCardForm::OnOpen(const Any& canclose) {
    UGuiForm::OnOpen(canclose);
    // The button's state is also the permission to close: TryToClose reads it back, and canclose
    // is not stored.
    CloseBtn->SetActive(canclose.As<bool>());
    // The list needs its drawing function before RefreshList fills it.
    SystemList->RenderAction = {this, &SelectSystemCardForm::ShowCard};
    RefreshList();
}

void SelectSystemCardForm::RefreshList() {
    // Nothing is requested here. OpenSelectSystemCard fetches the looks for this same gender
    // before it opens the form.
    SystemList->Init(ElementModule::Instance()->SystemMouldImageList[OfferedGender()]);
}

void SelectSystemCardForm::TryToClose() {
    if (CloseBtn->IsSwitchedOn())
        Close();
}

void SelectSystemCardForm::ShowCard(const Ref<Node>& cell, const Any& card) {
    auto look = card.As<Shared<UserMouldImageData>>();
    cell->SetActive(true);
    auto picture = cell->Get<engine::Picture>();
    picture->SetFill(engine::Theme::Current().MoodOf(SystemList->ItemIndex(card)));
    ShowPicture(picture, *look);
    cell->Get<engine::Button>()->clicked.Add({this, [=, this] {
                                                  // One look at a time: more taps are ignored while
                                                  // one is being saved, and while the form fades out.
                                                  if (curSelect || IsClosing())
                                                      return;
                                                  curSelect = look;
                                                  CreateNewImageCard(look->mould_id);
                                              }});
}

// When a step is refused, the list stays as it was.
void SelectSystemCardForm::CreateNewImageCard(const std::string& mould_id) {
    WebRequestUtility::UserMouldData(
        mould_id, {this, [this](const Shared<UserMouldCustomData>& look) { Keep(*look); }},
        {this, &SelectSystemCardForm::GiveUp});
}

void SelectSystemCardForm::Keep(const UserMouldCustomData& look) {
    WebRequestUtility::Mould mould;
    mould.mould_name = "ʼ";
    mould.mould_gender = engine::ToInt(curSelect->mould_gender);
    mould.mould_icon = curSelect->mould_icon;
    mould.mould_face = look.mould_face;
    mould.mould_body = look.mould_body;
    mould.mould_wear = look.mould_wear;
    // The ids travel as one text in the order of element_data: pieces 7, 12 and 30 give "7,12,30".
    std::vector<std::string> ids;
    for (const auto& piece : look.element_data)
        ids.push_back(piece->element_id);
    mould.element_ids = engine::Join(ids, ",");
    WebRequestUtility::UserMouldSave(mould, {this, &SelectSystemCardForm::Finish},
                                     {this, &SelectSystemCardForm::GiveUp});
}

void SelectSystemCardForm::GiveUp(const Json& reply) {
    // Without this the tap handler would go on refusing every card.
    curSelect = nullptr;
    SayFailed(reply, "网络不太好，请再试一次");
}

void SelectSystemCardForm::Finish() {
    CloseNow();
    auto module = ElementModule::Instance();
    // The id comes from the module, since curSelect still names the ready-made look and not the
    // user's copy.
    CustomManager::Instance()->SelectUserImage(module->CurMouldId, module->CustomData->mould_gender,
                                               &UIExtension::OpenImageCard);
}

} // namespace VantaClient
