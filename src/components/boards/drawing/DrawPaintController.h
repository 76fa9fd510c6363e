// DrawPaintController: opens and closes the page on which people draw, or colour a picture.
//
//   SendMessage(GameCustomEvent::DrawPaintView_Open,
//               DrawPaintController::Opening{.size = {1000, 750}, .drawn = {this, &Board::GetDrawTexture}});
#pragma once

#include "ui/mvc/BaseController.h"

class DrawPaintView;

class DrawPaintController final : public brask::uikit::BaseController {
    DESCRIBED(DrawPaintController)

    struct Opening {
        Vector2 size = {};
        std::string picture = {};    // the id of one to colour, or none
        Callback<std::string> drawn; // hears its address, once it is on the server
    };

    void Init() override;

private:
    void OpenView(const Any& args);
    void CloseView();

    Ref<DrawPaintView> drFuncView; // while it is open
};
