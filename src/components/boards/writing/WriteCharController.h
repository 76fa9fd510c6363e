// WriteCharController: opens and closes the page for the text of a board. Whoever opens it gives it the size of the
// letters, the text as it is now, and who gets the new one:
//
//   Broadcast(GameCustomEvent::WriteCharView_Open,
//             std::vector<Any>{90.f, text, Callback<std::string>(this, &Board::OnText)});
#pragma once

#include "ui/mvc/BaseController.h"

class WriteCharView;

class WriteCharController final : public brask::uikit::BaseController {
    DESCRIBED(WriteCharController)

    void Init() override;

private:
    void OpenView(const Any& args);
    void CloseView();

    Ref<WriteCharView> wcFuncView;
};
