// UgcPhotoView: the create hub's tab for photos: photo mode is its page.
#pragma once

#include "core/module/MoxForm.h"

class UgcPhotoView final : public MoxForm {
    DESCRIBED(UgcPhotoView)

    void OpenForm() override;
    void CloseForm() override;

private:
    void OnClickBack();
};
