// UniversalMatchView: the page of a match, over the room.
#pragma once

#include "ui/mvc/BaseView.h"

class UniversalMatchMono;

class UniversalMatchView final : public brask::uikit::BaseView {
    DESCRIBED(UniversalMatchView)

    void OnCreate() override;
    Ref<UniversalMatchMono> universalMatchMono;

protected:
    void ParseViewCfgData() override;
};
