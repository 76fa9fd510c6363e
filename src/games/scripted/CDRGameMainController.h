// CDRGameMainController: the game of path robots, as far as there are rules for it: the user begins at one of the
// room's places for that, and robots can be brought in.
#pragma once

#include "ui/mvc/BaseController.h"

class Ai;

class CDRGameMainController final : public brask::uikit::BaseController {
    DESCRIBED(CDRGameMainController)

    void Init() override;

    // Once for each id: afterwards it gives the one that is there.
    void CreatRobot(const std::string& uid, int gender, const std::string& wear,
                    const Callback<Ref<Node>>& callback);

private:
    void OpenView(const Any& room);
    void CloseView();
    void AiCreatSure(const Ref<Ai>& ai);

    bool isOpen_ = false;
    Map<std::string, Ref<Node>> cDRRobots;
};
