/*
 * Moves one loading bar, first by events and then by itself. While isauto is false, progress
 * events raise target_ and the tween fill_ follows it; StartGame and LoadOk set isauto, and the
 * events are ignored until BeginAnew. step_ is how far StartGame's run may go, and end_ holds the
 * delayed finish that calls LoadOk's action. SetLandScape starts the timer whose Tick turns the
 * wheel and adds the dots, so they stand still before that call. TakeBar has to run before
 * anything writes to the bar or its labels.
 */
#include "scene/loading/LoadView.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/LoadWatcher.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "scene/LoadController.h"
#include "ui/widgets/PictureLoader.h"
#include "util/GameTool.h"

DESCRIBE(LoadView, brask::uikit::BaseView)

using brask::TimeManager;
using engine::Label;

// Without the base's, which would translate the texts a second time, and offer the page to the newbie guide.
void LoadView::OnCreate() {
    Log::Info("OnOpenLoadView 2");
    icon = mFrameObj->Find("icon")->Get<engine::Picture>();
    cover = mFrameObj->Find("cover")->Get<engine::Picture>();
    closeBtn = mFrameObj->Find("closeBtn")->Get<engine::Button>();
    closeBtn->clicked.Add({this, &LoadView::CloseClick});
    ShowCloseBtn(false);
    TakeBar("pronode_1");
    Watcher::On(MessageTypes::loadprogressvalue, {this, &LoadView::SetProgressValue});
    Watcher::On(MessageTypes::loadprogressdes, {this, &LoadView::ShowLoadDes});
    Watcher::On(MessageTypes::loadprogressdesdownload, {this, &LoadView::ShowLoadDes});
    Watcher::On(LoadController::ShowLoadingClose, {this, &LoadView::ShowCloseBtn});
    LoadWatcher::On(LoadWatcher::LoadProgressValue, {this, &LoadView::SetProgressValue});
    LoadWatcher::On(LoadWatcher::LoadProgressTo0, {this, &LoadView::ResetProgress});
    LoadWatcher::On(LoadWatcher::LoadProgressDes, {this, &LoadView::ShowProgressText});
}

void LoadView::OnDestroy() {
    // fill_ and end_ were begun with this view as their owner and use it when they run, and the
    // timer calls Tick on it, so all of them end here.
    engine::KillTweens(this);
    StopTicker();
}

// -- Layout ------------------------------------------------------------------------------------------

void LoadView::TakeBar(const std::string& name) {
    pronode = mFrameObj->Find(name);
    loadpro = pronode->FindDeep("loadpro")->Get<engine::Progress>();
    rotateobj = pronode->FindDeep("rotate");
    protext = pronode->FindDeep("protext")->Get<Label>();
    destext = pronode->FindDeep("destext")->Get<Label>();
    downloadtext = pronode->FindDeep("downloadtext")->Get<Label>();
    speedtext = pronode->FindDeep("speedtext")->Get<Label>();
    // A fill still running would go on in the new bar, as it writes through loadpro. The
    // description moves over to the new label; at the first call origtext is empty and the default
    // text appears.
    fill_.Kill();
    target_ = 0;
    Fill(0);
    ShowProgressText("");
    speedtext->SetText("");
    ShowLoadDes(origtext);
}

void LoadView::SetLandScape(bool isHorizontal) {
    icon->ThisNode().SetActive(false);
    PictureLoader::Show(icon, "", DownType::Texture);
    cover->ThisNode().SetActive(false);
    PictureLoader::Show(cover, "", DownType::Texture);
    isWide_ = isHorizontal;
    engine::FindSpriteLater(isHorizontal ? "scenes/loading-wide" : "scenes/loading",
                            {this, [=, this](const Result<Ref<engine::Sprite>>& picture) {
                                 // The sprite arrives later and the layout may have changed
                                 // meanwhile; an answer for the other layout is dropped.
                                 if (isWide_ == isHorizontal)
                                     mFrameObj->Get<engine::Picture>()->SetSprite(picture.value());
                             }});
    auto& lengths = engine::Theme::Current().lengths;
    closeBtn->ThisNode().Rectangle().PutFromTopLeft(
        engine::Axis::Horizontal, lengths[isHorizontal ? "vast" : "roomy"], lengths["touch"]);

    // A second call would otherwise leave the old timer running, and two of them would turn the
    // wheel and count the dots twice as fast.
    StopTicker();
    readygameTimer = TimeManager::Instance()->CreateTimer(1, true);
    readygameTimer->SetWrapMode(TIMER_WRAP_MODE::Loop)
        ->SetUpdateCallbackInterval(0.07f)
        ->RegisterUpdateCallback({this, &LoadView::Tick})
        ->Start();
}

void LoadView::StopTicker() {
    if (auto timer = std::exchange(readygameTimer, nullptr)) {
        timer->Stop();
        timer->Clear();
    }
}

// The bar and its figure.
void LoadView::Fill(float value) {
    loadpro->SetValueAtOnce(value);
    // The figure stays one behind the bar: 0.5 gives 49 and 1 gives 99, while 0 would give -1
    // without the lower bound.
    const int percent = std::max(0, int(std::ceil(loadpro->Value() * 100 - 1)));
    protext->SetText(ToText(percent) + "%");
}

void LoadView::Tick(float) {
    rotateobj->Turn({0, 0, -3});
    // The dots change at every fourth call, about each 0.28 seconds. tempdian begins with one dot,
    // so two are seen first, then three, four and one again.
    if (++dianindex < 4)
        return;
    dianindex = 0;
    tempdian = tempdian.size() < 4 ? tempdian + "." : ".";
    destext->SetText(origtext + tempdian);
}

// -- The bar -----------------------------------------------------------------------------------------

void LoadView::FillTo(float value, float seconds) {
    // The step keeps `from` but reads target_ anew, so the goal of a running fill can be moved. On
    // the way from 0.2 to 0.4, a new goal of 0.6 makes t = 0.5 show 0.4 instead of 0.3.
    target_ = value;
    fill_.Kill();
    fill_ = engine::StartTween(this, seconds, [this, from = loadpro->Value()](float t) {
        Fill(engine::Mix(from, target_, t));
    });
}

void LoadView::SetProgressValue(float value) {
    // Values past 1 count as 1. One that is not above target_ is ignored, so late or repeated
    // events can't pull the bar back.
    value = std::min(value, 1.0f);
    if (isauto || value <= target_)
        return;
    if (fill_.IsRunning()) // begun anew in each frame, the bar would never move
        target_ = value;
    else
        FillTo(value, 0.5f);
}

void LoadView::ResetProgress() {
    if (isauto)
        return;
    fill_.Kill();
    // SetProgressValue takes only values above target_, so without this the small values of the
    // next loading would be ignored.
    target_ = 0;
    Fill(0);
}

void LoadView::SetStep(float part) {
    // Kept for StartGame even if the bar is past it already. After SetStep(0.3), StartGame(5) runs
    // to 0.3 and waits there; SetStep(1) then fills the rest in half a second.
    step_ = part;
    if (part > target_)
        FillTo(part, 0.5f);
}

void LoadView::BeginAnew() {
    // Drops a finish that is still waiting, so its action isn't called during the new loading.
    // isauto is cleared before ResetProgress, which does nothing while it is set.
    end_.Kill();
    isauto = false;
    if (step_ == 1) { // while somebody signs in, the bar stays where it is
        ResetProgress();
        ShowLoadDes("");
        ShowProgressText("");
    }
    ShowCloseBtn(false);
}

void LoadView::StartGame(float timer) {
    isauto = true;
    FillTo(std::max(step_, loadpro->Value()), timer);
}

// What is left of the bar runs quickly, and its last figure is seen.
void LoadView::LoadOk(const Callback<>& action) {
    constexpr float Rest = 0.12f, Show = 0.08f;
    isauto = true;
    ShowCloseBtn(false); // it is too late to go back
    // If this is called again before the end, the earlier action is dropped and only the new one
    // runs.
    end_.Kill();
    if (loadpro->Value() == 1)
        return Callback<>(action)(); // a copy, as it may close this view
    FillTo(1, Rest);
    // Not at the end of the fill, as a room's first frame may be longer than that.
    end_ = engine::CallLater(this, Rest, [=, this] {
        fill_.Kill();
        Fill(1);
        end_ = engine::CallLater(this, Show, action);
    });
}

// -- Texts and pictures ------------------------------------------------------------------------------

void LoadView::ShowProgressText(std::string progresstext) {
    downloadtext->SetText(progresstext);
    downloadtext->ThisNode().Parent()->SetActive(!progresstext.empty());
}

void LoadView::ShowSpeed(const std::string& speed) { speedtext->SetText(speed); }

void LoadView::ShowLoadDes(std::string loaddes) {
    origtext = loaddes.empty() ? Translated("Scene loading...") : loaddes;
    destext->SetText(origtext);
}

void LoadView::ShowLoadDes(std::string loaddes, std::string downloadInfo) {
    ShowLoadDes(Translated(loaddes));
    ShowProgressText(downloadInfo);
}

void LoadView::ShowCloseBtn(bool isshow) {
    closeBtn->SetEnabled(isshow);
    closeBtn->ThisNode().SetActive(isshow);
}

void LoadView::CloseClick() { LoadController::GetInstance()->ExitLoad(); }

void LoadView::ShowBg(const std::string& bgname) {
    if (!bgname.empty())
        PictureLoader::Show(icon, bgname, DownType::Texture,
                            {this, [this] { icon->ThisNode().SetActive(true); }});
}

void LoadView::ShowCover(const std::string& name) {
    constexpr float From = 0.3f, Seconds = 0.42f;
    auto grow = [this] {
        Ref<Node> door = &cover->ThisNode();
        door->SetLocalScale(Vector3::One * From); // it begins in the next frame
        door->SetActive(true);
        engine::KillTweens(door);
        engine::StartTween(door, Seconds, [door](float t) {
            door->SetLocalScale(Vector3::One * engine::Mix(From, 1.f, t));
        }).SetEase(engine::Ease::OutCubic);
    };
    if (!name.empty())
        PictureLoader::Show(cover, name, DownType::Texture, {this, grow});
}

// -- The falling avatar ------------------------------------------------------------------------------

void LoadView::SetFallLoad(bool isHorizontal) {
    mFrameObj->Find("fall")->SetActive(isHorizontal);
    mFrameObj->Find("pronode_1")->SetActive(!isHorizontal);
    mFrameObj->Find("pronode_2")->SetActive(isHorizontal);
    TakeBar(isHorizontal ? "pronode_2" : "pronode_1");
    if (!isHorizontal)
        return;
    // One for each child of fall/lines, of which there must be at least five; the unequal times
    // keep the lines from moving in step.
    float seconds[] = {1, 1.1f, 1.2f, 0.9f, 1.3f};
    for (int i = 0; i < 5; ++i)
        LetLineRise(mFrameObj->Find("fall/lines")->Child(i), seconds[i]);
}

void LoadView::LetLineRise(const Ref<Node>& line, float seconds) {
    // The height begins between -350 and 350, so a line ends between 800 and 1500 and then starts
    // again at a new random place.
    Vector3 start{GameTool::Random(-900.0f, 900.0f), GameTool::Random(-350.0f, 350.0f), 0};
    line->SetLocalPosition(start);
    engine::MoveLocalTo(line, start + Vector3{0, 1150, 0}, seconds)
        .OnComplete({this, [=, this] { LetLineRise(line, seconds); }});
}
