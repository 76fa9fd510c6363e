// UISugarController: opens the page of the obstacle race, and shows there what SugarGame tells.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"

class SugarGameData;
class SugarLoadData;
class UISugarView;
namespace Protos {
struct MStageFinishPush;
}

class UISugarModel final : public brask::uikit::BaseModel {
    DESCRIBED(UISugarModel)
};

// Init binds the handlers once, while mView comes and goes, so they have to cope with there being
// no page.
class UISugarController final : public brask::uikit::BaseController {
    DESCRIBED(UISugarController)

    void Init() override;

private:
    void OnOpenSugarView();
    void OnShowStageLoading(const Shared<SugarLoadData>& course);
    void ShowReady(const bool& isShow);
    // go opens the barrier, so it has to be called even without a page.
    void OnStageStart(const Callback<>& go);
    void OnRankUpdate(const int& now, const int& total);
    void OnStagePush(const int& rank, const std::string& userId);
    void OnTimeLeft(const int& seconds);
    // Shows a failure unless the user is known to have crossed in this round.
    void OnTimeUp();
    void ShowPassResult(const bool& isSuccess);
    // Doesn't check mView: callers make sure that the page is open.
    void HideStage();
    void OnStageEnd(const Protos::MStageFinishPush& push);
    void OnGameFinish(const Shared<SugarGameData>& race);

    Ref<UISugarView> mView; // none while it isn't open
};
