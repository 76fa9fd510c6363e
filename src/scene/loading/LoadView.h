// LoadView: the full-screen loading view: a bar with its percentage, what is being done, and how much
// has been downloaded. Events move the bar until StartGame lets it run by itself. LoadController
// opens and closes it.
#pragma once

#include "core/timers/TimeManager.h"
#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class Label;
class Picture;
class Progress;
} // namespace engine

class LoadView final : public brask::uikit::BaseView {
    DESCRIBED(LoadView)
    LoadView() : BaseView({.mPrefabPath = "Load/UILoad2", .mRootNodeLayer = UILayer::Guide}) {}

    void SetLandScape(bool isHorizontal);

    void SetProgressValue(float value);    // 0 to 1; the bar never goes back
    void StartGame(float timer);           // it runs by itself from now on, in so many seconds
    void SetStep(float part);              // it stops there until more is done
    void LoadOk(const Callback<>& action); // all is: `action` is called as soon as the bar is full

    void ShowLoadDes(std::string loaddes);                           // what is being done
    void ShowLoadDes(std::string loaddes, std::string downloadInfo); // in Chinese
    void ShowProgressText(std::string progresstext);                 // the line below it
    void ShowRes(const std::string& res) { ShowProgressText(res); }
    void ShowSpeed(const std::string& speed);
    void ShowCloseBtn(bool isshow);
    void ShowBg(const std::string& bgname);  // a picture of the content server
    void ShowCover(const std::string& name); // a room's, which grows like a door that one comes to

    // For scripts: the avatar falls through the picture while a wide screen loads.
    void SetFallLoad(bool isHorizontal);

    void BeginAnew(); // another loading takes the place of this one, however far that is

    void OnCreate() override;
    void OnActive() override {}
    void OnDestroy() override;

private:
    void TakeBar(const std::string& name);
    void ResetProgress();
    void FillTo(float value, float seconds);
    void StopTicker();
    void Tick(float);
    void Fill(float value);
    void LetLineRise(const Ref<Node>& line, float seconds);
    void CloseClick();

    Ref<engine::Button> closeBtn;
    Ref<Node> rotateobj, pronode;
    Ref<engine::Progress> loadpro;
    Ref<engine::Picture> icon, cover; // the pictures of ShowBg and ShowCover
    Ref<engine::Label> protext, destext, downloadtext, speedtext;
    std::string tempdian = ".";
    std::string origtext; // the description without its dots
    int dianindex = 0;
    float target_ = 0; // where the bar is going
    float step_ = 1;   // how far it gets by itself
    engine::Tween fill_, end_;
    bool isauto = false, isWide_ = false;
    Shared<brask::InGameTimer> readygameTimer;
};
