/*
 * Lets photo mode stand in as a tab: opening the tab opens photo mode, choosing another closes it,
 * and leaving photo mode closes the whole hub.
 */
#include "ugc/create/UgcPhotoView.h"

#include "media/photo/PhotoGraphForm.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UgcPhotoView, MoxForm)

void UgcPhotoView::OpenForm() {
    MoxForm::OpenForm();
    if (auto centre =
            brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::PersonalCenterView))
        centre->Hide();
    SendMessage(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW);
    // After the message, which asks for the photo form to be opened.
    PhotoGraphForm::Instance()->SetCloseCallBack({this, &UgcPhotoView::OnClickBack}, true);
}

void UgcPhotoView::OnClickBack() { ThisNode().GetAbove<UgcCreateForm>()->OnClickClose(); }

void UgcPhotoView::CloseForm() {
    HideForm();
    SendMessage(GameCustomEvent::CLOSE_PHOTOGRAPH_VIEW);
}
