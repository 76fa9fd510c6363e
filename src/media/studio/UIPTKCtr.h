// UIPTKCtr: opens the studio, in which people perform a saved show again; see PTKViewScene.
//
//   SendMessage(GameCustomEvent::OPEN_PTK, std::vector<Any>{left, entered, left, showId, authorId});
//
// The three are callbacks, or none: the studio was left, is entered, was left by its back button.
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class PTKViewScene;
class SongDetailsStruct;
class UIPTKView;

class UIPTKCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIPTKCtr)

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
