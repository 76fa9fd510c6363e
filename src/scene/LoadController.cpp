/*
 * Runs the full-screen loading view and the turning mask on messages from the rest of the app. A
 * loading opens in OnOpenLoadView, moves its bar through ShowStep, PreStart or the size methods,
 * and ends in a PreLoadOk path. Those paths go through WhenFull, which waits for a full bar before
 * it calls the stored action and the closing step, or calls them at once when no view is open.
 * When the view is destroyed, its event resets the action, the sizes and the subscription for the
 * next loading.
 */
#include "scene/LoadController.h"

#include "account/SignInWatch.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "hub/HomeController.h"
#include "hub/HomeTab.h"
#include "player/CameraController.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/Whereabouts.h"
#include "scene/loading/LoadMaskView.h"
#include "scene/loading/LoadView.h"
#include "server/NetworkController.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UILoading.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(LoadController, brask::uikit::BaseController)

using brask::TimeManager;
using brask::uikit::EnumViewEvent;
using brask::uikit::UIManager;

// The bundle of a scene fills this part of the bar, the rest of the loading what is left.
constexpr float BundlePart = 0.3f;

// Emptied by the first ShowLoadBg that finds a view, or by CloseView, so a picture doesn't reach a
// later loading.
static PerWorld<std::string> cover; // of the room whose door has just opened

void LoadController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_LOAD_VIEW, {this, &LoadController::OnOpenLoadView});
    BindMsg(GameCustomEvent::SHOW_LOAD_VIEW_BG, {this, &LoadController::ShowLoadBg});
    BindMsg(GameCustomEvent::OPEN_LOADMASK_VIEW, {this, &LoadController::OnOpenLoadMaskView});
    BindMsg(GameCustomEvent::CLOASE_LOADMASK_VIEW, {this, &LoadController::CloseLoadMaskView});
    Watcher::On(RoomDoors::Opens,
                {this, [](const Shared<RoomData>& room) { *cover = room->room_icon; }});
    Log::Info("LoadController Init!!!!!!!!!!!!");
}

// -- The views ---------------------------------------------------------------------------------------

void LoadController::OnOpenLoadView(const Any& isHorizontal) {
    Log::Info("打开加载页面");
    *UILoading::isshowloadui = true;
    // ShowWayBack and PreStart belong after the open message, as what they stored before it is
    // dropped here or, for the action, below.
    back_ = {};
    LeaveQuestion::Close();
    if (auto busy = UILoading::Instance())
        busy->LeavePlace();
    if (!mLoadView) {
        mLoadView = UIManager::Inst()->PushView(EnumUIView::LoadView).As<LoadView>();
        mLoadView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                     {this, &LoadController::OnLoadViewDestroyHandler});
        // Subscribed only with a new view and taken off when that view is destroyed, so reusing an
        // open one doesn't subscribe twice.
        LoadWatcher::On(LoadWatcher::LoadSizeEvent, {this, &LoadController::LoadSize});
    } else {
        // The action of the loading before must not run when this one fills up.
        autoComCallback = nullptr;
        mLoadView->BeginAnew();
    }
    mLoadView->SetLandScape(isHorizontal.As<bool>());
}

// Undoes what OnOpenLoadView set up for a new view. ClearSize puts the total back to 0, so a size
// that arrives late is ignored, and it stops the timer as well.
void LoadController::OnLoadViewDestroyHandler() {
    *UILoading::isshowloadui = false;
    mLoadView = nullptr;
    LoadWatcher::Off(LoadWatcher::LoadSizeEvent, {this, &LoadController::LoadSize});
    autoComCallback = nullptr;
    ClearSize();
}

// May be called with no view open: the flag and the cover are reset, and the rest is skipped.
void LoadController::CloseView() {
    *UILoading::isshowloadui = false;
    cover->clear();
    if (!mLoadView)
        return;
    Log::Info("关闭加载页面");
    UIManager::Close(mLoadView);
    // Pages below may have dropped their pictures for a place that didn't open.
    PictureLoader::AskAgain();
}

// Has to follow OPEN_LOAD_VIEW, as the name is dropped when there is no view. A second call in the
// same loading passes an empty cover.
void LoadController::ShowLoadBg(const Any& name) {
    if (!mLoadView)
        return;
    mLoadView->ShowBg(name.As<std::string>());
    mLoadView->ShowCover(std::exchange(*cover, ""));
}

// A mask that is already up is kept, so a second message doesn't push another.
void LoadController::OnOpenLoadMaskView() {
    if (!maskView)
        maskView = UIManager::Inst()->PushView(EnumUIView::LoadMaskView).As<LoadMaskView>();
}

void LoadController::CloseLoadMaskView() { UIManager::Close(maskView); }

// The text goes out on Watcher even with no view open; only the bar needs one.
void LoadController::ShowStep(const std::string& text, float part) {
    Watcher::Dispatch(MessageTypes::loadprogressdes, Translated(text));
    if (mLoadView)
        mLoadView->SetStep(part);
}

void LoadController::ShowWayBack(const Callback<>& back) {
    back_ = back;
    Watcher::Dispatch(ShowLoadingClose, true);
}

// Tries three ways out in order: the stored way back, a sign-in that is under way, then home. The
// way back is taken out of back_ before it is called, so it runs once and may store a new one.
void LoadController::ExitLoad() {
    if (auto back = std::exchange(back_, {})) {
        if (auto busy = UILoading::Instance())
            busy->LeavePlace(); // the place is given up, and its busy sign with it
        // Closed before back() runs, so that a loading which back() opens isn't closed again here.
        CloseView();
        return back();
    }
    if (SignInWatch::GetInstance()->IsUnderWay())
        return SignInWatch::GetInstance()->GoBack();
    auto home = HomeController::GetInstance();
    auto go = [home] { home->BackHomeFromLoading(); };
    // Some pages have a scene behind them, which they end themselves.
    Whereabouts::LeaveFirst({home, go}, home.Get());
}

// -- Finishing ---------------------------------------------------------------------------------------

void LoadController::PreStart(float timer, const Callback<>& action) {
    // Only stored here, even with no view open; WhenFull calls it once PreLoadOk comes.
    autoComCallback = action;
    if (mLoadView)
        mLoadView->StartGame(timer);
}

// Calls the stored action first and `then` after it. The action is read when finish runs, so one
// that PreStart stores in the meantime is the one that is called.
void LoadController::WhenFull(const Callback<>& then) {
    Callback<> finish = {this, [=, this] {
                             // A copy, as it may start the next loading.
                             Callback<> action = autoComCallback;
                             action();
                             then();
                         }};
    if (mLoadView)
        mLoadView->LoadOk(finish);
    else
        finish();
}

// The view is checked again inside, because WhenFull also gets there without one, and the action
// before it may have closed it.
void LoadController::PreLoadOk() {
    WhenFull({this, [this] {
                  if (mLoadView)
                      mLoadView->SetStep(1);
              }});
}

void LoadController::PreLoadOk(bool firsttoHome) {
    if (firsttoHome)
        EnterHome();
    else
        WhenFull({this, &LoadController::CloseView});
}

// The bar stands at 0.8 while the connection is made. The hub opens only from the callback of
// ConnectServer, and after the bar has filled.
void LoadController::EnterHome() {
    ShowStep("Connect  Socket ...", 0.8f);
    Callback<> open{this, [this] {
                        SignInWatch::GetInstance()->End();
                        CloseView();
                        CameraController::GetInstance()->Init();
                        bool toNewMain =
                            GameDefine::ISUSERNEWMAIN && MainAccountData::Instance()->is_new;
                        SendMessage(GameCustomEvent::OPEN_HOME_VIEW,
                                    toNewMain ? HomeTab::newmain : HomeTab::home);
                    }};
    NetworkController::GetInstance()->ConnectServer({this, [=, this] { WhenFull(open); }});
}

// -- Sizes -------------------------------------------------------------------------------------------

static std::string ToSize(long long bytes) {
    long long kilobytes = bytes / 1024;
    return kilobytes > 1024 ? engine::ToFixed(double(kilobytes) / 1024, 1) + " MB"
                            : ToText(kilobytes) + " KB";
}

// sizeamountStr may keep its old text, as nothing shows it while sizeamount is 0.
void LoadController::ClearSize() {
    elementsize.clear();
    loadedsize.clear();
    cursize = 0;
    sizeamount = 0;
    ClearTimer();
}

// Sets the total alone; the names that count come through AddSceneSize. A scene that is null or
// has no elements leaves the old total, so ClearSize goes first.
void LoadController::AddSize(const Shared<CustomScenesData>& customScenesData) {
    if (!customScenesData || customScenesData->element_data.empty()) {
        Log::Info("未存在场景数据????");
        return;
    }
    sizeamount = customScenesData->scene_hp_size;
    sizeamountStr = ToSize(sizeamount);
    Log::Info(Format("烘焙大小:{0}KB", sizeamount / 1024));
}

void LoadController::AddSceneSize(const std::string& name, int size) {
    elementsize.emplace(name, size); // the first size stays
}

// Has to be asked before ShowSceneSize, which divides by sizeamount and uses mLoadView without a
// check.
bool LoadController::Counts(const std::string& name) const {
    return sizeamount > 0 && mLoadView && elementsize.contains(name);
}

// With a total of 2000000, 1000000 bytes set the bar to 0.5 * 0.3 = 0.15, with the text "976 KB /
// 1.9 MB".
void LoadController::ShowSceneSize(double bytes) {
    mLoadView->SetProgressValue(float(bytes / sizeamount * BundlePart));
    mLoadView->ShowProgressText(ToSize((long long)bytes) + " / " + sizeamountStr);
}

void LoadController::LoadSize(std::string name, int bytes, bool islocal, bool) {
    if (!islocal && Counts(name)) // what the client brings along isn't downloaded
        ShowSceneSize(bytes);
}

// progress is a fraction: 4000000 bytes at 0.25 show as 1000000. Counts has made sure that the
// name exists, so the lookup adds no entry.
void LoadController::LoadSize(const std::string& name, float progress) {
    if (Counts(name))
        ShowSceneSize(double(elementsize[name]) * progress);
}

void LoadController::AddSize1(const Shared<CustomScenesData>& customScenesData) {
    AddSize(customScenesData);
    if (!customScenesData || customScenesData->element_data.empty())
        return;
    // Replaces the scene_hp_size that AddSize has just set, as here the elements themselves are
    // counted.
    sizeamount = customScenesData->element_size;
    sizeamountStr = ToSize(sizeamount);
    Log::Info("场景总大小:" + sizeamountStr);
    for (const auto& element : customScenesData->element_data)
        AddSceneSize(element->model_prefab, element->model_size);
    cursize = 0;
}

// A download moves from loadedsize to cursize when it completes, so its bytes count once. A local
// element of 300 gives cursize 300; another at 100 makes 400 loaded; when that one ends with 200,
// cursize is 500 and its running entry is gone.
void LoadController::LoadSize1(const std::string& name, int bytes, bool islocal, bool isok) {
    if (sizeamount <= 0)
        return;
    if (islocal) {
        const int* known = elementsize.Get(name);
        cursize += known ? *known : 0;
    } else if (isok) {
        cursize += bytes;
        loadedsize.erase(name);
    } else {
        loadedsize[name] = bytes;
    }
    if (!mLoadView)
        return;
    long long loaded = cursize;
    for (const auto& [running, soFar] : loadedsize)
        loaded += soFar;
    mLoadView->SetProgressValue(float(double(loaded) / sizeamount));
    mLoadView->ShowRes(ToSize(loaded) + " / " + sizeamountStr);
}

// -- The timer ---------------------------------------------------------------------------------------

void LoadController::GetTimer(const Callback<float>& update) {
    // There is one field for the timer, so the earlier one has to stop before d is overwritten, or
    // ClearTimer could no longer reach it.
    ClearTimer();
    d = TimeManager::Instance()->CreateTimer(2, true);
    d->SetWrapMode(TIMER_WRAP_MODE::Loop)
        ->SetUpdateCallbackInterval(0.05f)
        ->RegisterUpdateCallback(update)
        ->Start();
}

void LoadController::ClearTimer() {
    // d is emptied first, so a repeated call, or one without a timer, does nothing.
    if (auto timer = std::exchange(d, nullptr)) {
        timer->Stop();
        timer->Clear();
    }
}
