// DrawGuessMatchView: the page of a match in which one draws and the others guess.
#pragma once

#include "ui/mvc/BaseView.h"

class UIDrawGuessMatch;

class DrawGuessMatchView final : public brask::uikit::BaseView {
    DESCRIBED(DrawGuessMatchView)

    void OnInit() override;
    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;
    void OnHide(); // for the page's close button

protected:
    void ParseViewCfgData() override;

private:
    Ref<UIDrawGuessMatch> mUI;
};
