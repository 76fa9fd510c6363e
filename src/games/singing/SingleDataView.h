// SingleDataView: the page with the panel of who sings, for all kinds of singing.
#pragma once

#include "ui/mvc/BaseView.h"

enum class ChatMusicPage : int;

class SingleDataView final : public brask::uikit::BaseView {
    DESCRIBED(SingleDataView)
    SingleDataView() : BaseView({.mPrefabPath = "MusicSong/PointSingView"}) {}

    void OnCreate() override;
    // Shows or hides it, for songs of that kind.
    void OnclickSingCanvas(bool state, ChatMusicPage page);
    void SetLastSiling(); // over all others
};
