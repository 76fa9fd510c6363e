// NewMainView: the user's avatar with the server's large buttons below it.
#pragma once

#include "ui/mvc/BaseView.h"

class HomeGridNode;
class NewMainButtonData;

class NewMainView final : public brask::uikit::BaseView {
    DESCRIBED(NewMainView)

    void RefreshUi(const List<Shared<NewMainButtonData>>& buttons);

    void OnCreate() override;

protected:
    void ParseViewCfgData() override;
};
