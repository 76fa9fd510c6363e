// NewbieGuideController: shows new users step by step what to do, and others the few short guides that begin by
// themselves. Each page offers itself when it opens; the step shows on the one that it is for:
//
//   if (guides->NewGuideIsUse(GuideType::NewbieGuide) && !guides->NewGuideJumpScene("GuideBuygift"))
//       return; // another button is to be tapped now
//
// A step that nobody shows for a while, since its page was closed or the server refused something, begins its stage
// anew, so that nobody is left standing.
#pragma once

#include "engine/scene/Tween.h"
#include "player/RoleBase.h"
#include "tasks/NewbieGuideDataModel.h"
#include "ui/mvc/BaseController.h"

class NewbieGuideView;

class NewbieGuideController final : public brask::uikit::BaseController {
    DESCRIBED(NewbieGuideController)

    static Ref<NewbieGuideController> GetInstance() { return instance; }

    void Init() override;
    bool NewGuideIsUse(GuideType type);                   // whether it runs now
    bool NewGuideJumpScene(const std::string& jumpscene); // whether its step asks for this
    void InitTriggerGuide(
        const Shared<CFG_Vantor_guide>& row); // begins there, unless it runs or is over for good
    void UpdateUserGuide(GuideType type);     // its step is done
    void UpdateUserGuideStageCenter(GuideType type); // tells the server of the stage before its end
    void EndUserGuide(GuideType type);               // its stage, at once
    void UserGuideCompleteAll(GuideType type);       // ends it for good
    void LeaveItsRoom();                             // other than by its own doors: it ends
    void OnStepLeft();                               // its page went away before it was done

    // -- For steps ------------------------------------------------------------------------------------------------
    void PlaySource(const std::string& clip); // both where the user stands, for two seconds
    void PlayFx(const std::string& fx);
    void DoubleActionStart(); // the user carries the guide's helper
    void DoubleActionEnd();

    bool mIsGuide = true;       // guides are on
    bool mIsNewbieGuide = true; // and this one too
    Ref<NewbieGuideDataModel> mDataModel;

protected:
    void OnViewDestroyHandler() override;

private:
    void OnOpenView(const Any& config);
    bool IsCovered(const NewbieGuideConfig& config) const;
    void OpenLater(const Shared<NewbieGuideConfig>& config); // once it can be seen
    void OnCloseView();
    void OnViewShow(const Any& show);
    void OnTriggerRange(const Any& range);
    void Complete(const std::string& guideId, bool skips, const Callback<Json>& done,
                  const Callback<Json>& failed = {});
    bool IsAt(GuideType type, const std::string& step) const;
    void Report(GuideType type, const std::string& stage, const std::string& last, int attempt);
    void OnStage(const Json& reply, GuideType type, const std::string& stage);
    void BeginAgainIn(float seconds);
    void OnNobodyShows();

    void Carry();
    void SetEndMoveHandle();
    void SetMoveInput(float x, float y);
    void ChangeAction(RoleBase::RoleAnimatorStateFiveLayer gait);

    static inline Ref<NewbieGuideController> instance;
    Ref<NewbieGuideView> mView; // none: no step shows
    // Answers that came before the end of their stage.
    Map<GuideType, Map<std::string, Json>> mGuideStageJsonData;
    engine::Tween waits_;

    Ref<Node> coming_;                // the helper, on the way to the user's back
    Ref<Node> carried_, carriedFrom_; // there, and what they were below
    RoleBase::RoleAnimatorStateFiveLayer gait_{};
};
