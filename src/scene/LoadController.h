// LoadController: the full-screen loading view that covers every change of scene, and the mask that
// lies over a turning screen.
//
//   SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false); // true: for a wide screen
//   ...
//   LoadController::GetInstance()->PreStart({});     // the bar fills up by itself
//   LoadController::GetInstance()->PreLoadOk(false); // all is there: the view closes
//
// Not in use yet: AddSize1, LoadSize1, GetTimer.
#pragma once

#include "core/events/LoadWatcher.h"
#include "core/events/Watcher.h"
#include "core/timers/TimeManager.h"
#include "scene/document/CustomScenesData.h"
#include "ui/mvc/BaseController.h"

class LoadMaskView;
class LoadView;

class LoadController final : public brask::uikit::BaseController {
    DESCRIBED(LoadController)

    // On Watcher.
    static constexpr Event<bool> ShowLoadingClose{"ShowLoadingClose"}; // the view's close button

    static Ref<LoadController> GetInstance() { return instance; }

    void Init() override;
    bool IsOpen() const { return bool(mLoadView); }
    void CloseView();
    // What is being done, translated, and the part of the whole that came before it.
    void ShowStep(const std::string& text, float part);
    void ExitLoad(); // back to the hub
    // The close button leads there instead, until the view opens anew.
    void ShowWayBack(const Callback<>& back);

    // Fills the bar in `timer` seconds, or sooner: `action` is called when PreLoadOk has filled it.
    void PreStart(const Callback<>& action) { PreStart(1, action); }
    void PreStart(float timer, const Callback<>& action);
    // Fills the bar and closes the view. After a login (`firsttoHome`) it connects to the game server first,
    // and opens the hub.
    void PreLoadOk(bool firsttoHome);
    void PreLoadOk(); // leaves the view open

    // -- The sizes that the first part of the bar follows ----------------------------------------------
    void ClearSize();
    void AddSize(const Shared<CustomScenesData>& customScenesData);
    void AddSceneSize(const std::string& name, int size);
    void LoadSize(std::string name, int bytes, bool islocal, bool isok);
    void LoadSize(const std::string& name, float progress);
    // The same for the bundles of all elements, which fill the whole bar.
    void AddSize1(const Shared<CustomScenesData>& customScenesData);
    void LoadSize1(const std::string& name, int bytes, bool islocal, bool isok);

    void GetTimer(const Callback<float>& update); // calls it twenty times a second
    void ClearTimer();

private:
    void OnOpenLoadView(const Any& isHorizontal);
    void OnLoadViewDestroyHandler();
    void ShowLoadBg(const Any& name);
    void OnOpenLoadMaskView();
    void CloseLoadMaskView();
    void WhenFull(const Callback<>& then);
    void EnterHome();
    bool Counts(const std::string& name) const;
    void ShowSceneSize(double bytes);

    static inline Ref<LoadController> instance;
    Ref<LoadView> mLoadView;
    Ref<LoadMaskView> maskView;
    Map<std::string, int> elementsize; // bytes of each download that counts
    int sizeamount = 0;                // of all; 0: nothing is counted
    std::string sizeamountStr;
    Map<std::string, int> loadedsize; // bytes so far of those that run
    int cursize = 0;                  // bytes of the complete ones
    Shared<brask::InGameTimer> d;
    Callback<> autoComCallback;
    Callback<> back_;
};
