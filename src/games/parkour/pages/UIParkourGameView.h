// UIParkourGameView: the page over a parkour course. In a level it has the clock, all levels and the result; an endless run
// ends with the ranking.
#pragma once

#include "proto/records/MSceneType.h"
#include "ui/mvc/BaseView.h"

class ParkourPassResult;
class ParkourRankingList;
class ParkourSelectLevel;
class ParkourUserStagesData;
namespace engine {
class Label;
}

class UIParkourGameView final : public brask::uikit::BaseView {
    DESCRIBED(UIParkourGameView)
    UIParkourGameView()
        : BaseView({.mPrefabPath = "Parkour/UIParkourGame", .mRootNodeLayer = UILayer::Popup}) {}

    static std::string GetTimeString(float seconds); // "01:15:50": minutes, seconds, hundredths

    void OnCreate() override;
    void OnDestroy() override;
    void Open(MSceneType sceneType);

    // -- How the run goes ------------------------------------------------------------------------------------------------
    void Reset();
    void Pass(const std::string& stageId, int useTime, int stars); // in hundredths
    void End(int level);

    void ShowSelectLevel(const Shared<ParkourUserStagesData>& stages);

private:
    void ShowTime(int hundredths);
    void Count();
    void OnPass(); // for testers
    void OnOpenSelect();

    MSceneType mSceneType{};
    Ref<Node> mEndLess, mLevel, mOpenSelect;
    Ref<engine::Label> mLevel_time;
    Ref<ParkourRankingList> mRankingList;
    Ref<ParkourPassResult> mPassResult;
    Ref<ParkourSelectLevel> mSelectLevel;
};
