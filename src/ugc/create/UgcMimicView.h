// UgcMimicView: the create hub's tab with films to imitate.
#pragma once

#include "core/module/MoxForm.h"

class UgcGrid;
class UgcMimicData;

class UgcMimicView final : public MoxForm {
    DESCRIBED(UgcMimicView)

    void OpenForm() override;
    void CloseForm() override { HideForm(); }
    void Create();

private:
    void ShowList(const List<Shared<UgcMimicData>>& templates);

    Ref<UgcGrid> mUGCList;
};
