// UIInterestController: users tell what they like, by the tags of the tables.
//
//   SendMessage(GameCustomEvent::OPEN_INTEREST_VIEW, Callback<std::string>{this, &Page::OnTags});
#pragma once

#include "ui/mvc/BaseController.h"

class UIInterestView;

class UIInterestController final : public brask::uikit::BaseController {
    DESCRIBED(UIInterestController)

    void Init() override;
    void Close();

private:
    void OnOpenView(const Any& call); // none or a Callback<std::string>: ids with "," between them
    void OnOpenViewNoBack(const Any& call); // for new users

    Ref<UIInterestView> mView;
};
