// WriteCharController: opens and closes the page for the text of a board.
//
//   SendMessage(GameCustomEvent::WriteCharView_Open,
//               WriteCharController::Opening{.size = 90, .text = text, .written = {this, &Board::OnText}});
#pragma once

#include "ui/mvc/BaseController.h"

class WriteCharView;

class WriteCharController final : public brask::uikit::BaseController {
    DESCRIBED(WriteCharController)

    struct Opening {
        float size;       // of the letters
        std::string text; // as it is now
        Callback<std::string> written = {};
    };

    void Init() override;

private:
    void OpenView(const Any& args);
    void CloseView();

    Ref<WriteCharView> wcFuncView;
};
