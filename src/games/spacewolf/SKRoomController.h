// SKRoomController: what the controllers of the starship's rooms have in common: the two pages of the game, who comes and
// goes, and the way out.
#pragma once

#include "ui/mvc/BaseController.h"

class RoomData;
class SKResultView;
class SKView;

class SKRoomController : public brask::uikit::BaseController {
    DESCRIBED(SKRoomController)

    void ComeOk(); // its snapshot is here
    virtual void ClearSceneInfo();
    bool isin = false;

    void OnOpenView();
    void OnCloseView();
    void OpenResultView();
    void OnCloseLrsResultView();

    Shared<RoomData> roomData;
    Ref<SKView> lrsView;
    Ref<SKResultView> resultView;

protected:
    void Listen(bool on); // who comes and goes, the user too

private:
    void CreateAi(const Any& userId);
    void LevelAi(const Any& userId);
};
