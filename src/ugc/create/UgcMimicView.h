// UgcMimicView: the create hub's tab with films to imitate.
#pragma once

#include "ugc/create/UgcTabPage.h"

class UgcGrid;
class UgcMimicData;

class UgcMimicView final : public UgcTabPage {
    DESCRIBED(UgcMimicView)

    void Create();

protected:
    void Load() override;

private:
    void ShowList(const List<Shared<UgcMimicData>>& templates);

    Ref<UgcGrid> mUGCList;
};
