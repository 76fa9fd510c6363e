/*
 * Draws one card for each entry of ElementModule's CustomMouldImageList and keeps no list of its
 * own. Deleting removes the entry there and builds the cards again, while putting on another look
 * only redraws them. Putting one on or going to the system cards first passes
 * AvatarForm::AskAndThen, because the edited look may be unsaved.
 */
#include "avatar/formshell/ImageCardForm.h"

#include "avatar/CustomManager.h"
#include "avatar/formshell/AvatarForm.h"
#include "avatar/formshell/CommonList.h"
#include "avatar/formshell/DialogForm.h"
#include "avatar/formshell/SelectSystemCardForm.h"
#include "avatar/formshell/UIExtension.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/controls/Button.h"
#include "engine/ui/Picture.h"

namespace VantaClient {

DESCRIBE(ImageCardForm, UGuiForm, FIELDS(ImageList), METHODS(OpenSelectSystemImage))

void ImageCardForm::OnOpen(const Any& userData) {
    UGuiForm::OnOpen(userData);
    ImageList->RenderAction = {this, &ImageCardForm::ShowCard};
    RefreshList();
}

void ImageCardForm::RefreshList() {
    ImageList->Init(ElementModule::Instance()->CustomMouldImageList);
}

void ImageCardForm::ShowCard(const Ref<Node>& cell, const Any& card) {
    auto look = card.As<Shared<UserMouldImageData>>();
    const std::string id = look->mould_id;
    // Compared at drawing time, so a change of CurMouldId shows only after the cards are drawn
    // again.
    const bool isWorn = id == ElementModule::Instance()->CurMouldId;
    cell->SetActive(true);
    SelectSystemCardForm::ShowPicture(cell->Find("Look")->Get<engine::Picture>(), *look);
    cell->Find("Worn")->SetActive(isWorn);
    auto button = [&](const char* name, const Callback<>& action) {
        auto node = cell->Find(name);
        // The worn look offers neither button, so it can't be put on twice or deleted from here.
        node->SetActive(!isWorn);
        // Refresh draws into the same cells, so without clearing, a card drawn twice would run its
        // action twice for one tap.
        node->Get<engine::Button>()->clicked.Clear();
        node->Get<engine::Button>()->clicked.Add(action);
    };
    button("Use", {this, [=, this] { UseUserImageCard(id, engine::ToInt(look->mould_gender)); }});
    button("Delete", {this, [=, this] { DeleteUserImageCard(id); }});
}

void ImageCardForm::UseUserImageCard(const std::string& mould_id, int gender) {
    AvatarForm::AskAndThen({this, [=, this] {
                                CustomManager::Instance()->SelectUserImage(
                                    mould_id, gender, {this, [this] { ImageList->Refresh(); }});
                            }});
}

void ImageCardForm::DeleteUserImageCard(const std::string& mould_id) {
    // Holds its own copy of the id, since it runs after this method has returned. It is called
    // back by UserMouldDelete, so the card stays until then.
    auto drop = [=, this] {
        std::erase_if(ElementModule::Instance()->CustomMouldImageList,
                      [&](const auto& look) { return look->mould_id == mould_id; });
        RefreshList();
    };
    UIExtension::OpenDialog({.Title = "要删除这个形象吗？",
                             .ConfirmText = "保留",
                             .CancelText = "删除",
                             .OnClickCancel = {this, [=, this] {
                                                   WebRequestUtility::UserMouldDelete(mould_id,
                                                                                      {this, drop});
                                               }}});
}

void ImageCardForm::OpenSelectSystemImage() {
    AvatarForm::AskAndThen({this, [this] {
                                // Closes only once the question is settled; if the user stays,
                                // this form stays too.
                                Close();
                                UIExtension::OpenSelectSystemCard(true);
                            }});
}

} // namespace VantaClient
