// DrawPaintController: opens and closes the page on which people draw, or colour a picture.
//
//   SendMessage(GameCustomEvent::DrawPaintView_Open,
//               std::vector<Any>{Vector2(1000, 750), std::string(), // or the id of a picture to colour
//                                // hears its address, once it is on the server
//                                Callback<std::string>(this, &Board::GetDrawTexture)});
#pragma once

#include "ui/mvc/BaseController.h"

class DrawPaintView;

class DrawPaintController final : public brask::uikit::BaseController {
    DESCRIBED(DrawPaintController)

    void Init() override;

private:
    void OpenView(const Any& args);
    void CloseView();

    Ref<DrawPaintView> drFuncView; // while it is open
};
