// UIPTKCtr: opens the studio, in which people perform a saved show again; see PTKViewScene.
//
//   SendMessage(GameCustomEvent::OPEN_PTK, UIPTKCtr::Opening{.show = showId, .author = userId});
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class PTKViewScene;
class SongDetailsStruct;
class UIPTKView;

class UIPTKCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIPTKCtr)

    struct Opening {
        std::string show, author = {};
        Callback<> entered = {}, left = {};
    };

    static constexpr Event<Shared<SongDetailsStruct>> PTKMusicChange{"PTKMUSICCHANGE"}; // chosen
    static constexpr Event<std::string> PTKToHouse{"PTKToHouse"}; // into the room of that show

    void Init() override;

private:
    void OnOpenView(const Any& data);
    Ref<UIPTKView> uIPTKView;
};

class UIPTKView final : public brask::uikit::BaseView {
    DESCRIBED(UIPTKView)
    UIPTKView() : BaseView({.mPrefabPath = "PTK/UIPTK"}) {}

    Ref<PTKViewScene> PTKVIREWSCENE() const;
    void CloseView();
};
