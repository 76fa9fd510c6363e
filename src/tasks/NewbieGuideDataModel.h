// NewbieGuideDataModel: how far the user is in each of the guides. A guide is a chain of rows of the designers' table;
// the server keeps the row at which a stage of it begins, and nothing else of it lasts.
#pragma once

#include "ui/mvc/BaseModel.h"
#include "ui/mvc/NewbieGuideConfig.h"
#include "ui/stack/RoomButtons.h"

class RewardData;
struct CFG_Vantor_guide;

// The server's record.
class UserGuide final : public Record {
    DESCRIBED(UserGuide)

    Text guide_id;                     // the row that comes next
    Text guide_stage, guide_stage_max; // it runs while the first is less
    int guide_task_open = 0;
    List<Text> guide_finish; // the ranges of the guides that are over
};

class GuideClass final : public Record {
    DESCRIBED(GuideClass)

    GuideType mGuideType = GuideType::NewbieGuide;
    bool mGuideIsUse = false;   // it runs
    bool mGuideIsStart = false; // one of its steps has shown
    Shared<UserGuide> mUserGuide;
    // Its step, and the one after it; none: the stage ends.
    Shared<CFG_Vantor_guide> mCFGGuide, mCFGGuideNext;
    int again = 0;                                // how often its stage has begun anew
    bool isDone = false;                          // its stage, of which the server is being told
    Shared<NewbieGuideConfig> mNewbieGuideConfig; // where it shows
    // A page that is there already for the next step.
    Shared<NewbieGuideConfig> mNewbieGuideConfigNext;
};

class NewbieGuideDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(NewbieGuideDataModel)

    bool CheckIsGuide(GuideType type) const;               // whether it is in use
    Shared<GuideClass> GetGuideData(GuideType type) const; // none: there is no such guide now
    // The room that its step takes place in, or "".
    std::string GuideJumpRoomId(GuideType type) const;
    bool CheckIsTrigger(const std::string& range) const; // whether the user may still be led so
    bool IsAt(const std::string& place) const;           // the newbie guide's step is for that page

    // -- For NewbieGuideController --------------------------------------------------------------------------------
    Shared<GuideClass> Entry(GuideType type) const; // also while guides are switched off
    enum class When { SignIn, Skipped, Playing };
    void InitUserGuide(const Json& record, GuideType type, When when);
    void InitTriggerGuide(const Shared<UserGuide>& record, GuideType type, When when);
    void SetData(const Shared<NewbieGuideConfig>& config);
    void Begin(GuideClass& guide); // one of its steps shows
    void SetNewbieGuideNext(const Shared<NewbieGuideConfig>& config);
    void UpdateUserGuide(GuideType type); // its next row
    void BeginStageAgain(GuideType type); // its first row, as the server has it
    void UpdateUserGuideStage(const Json& reply, GuideType type,
                              When when); // the next stage, and what it brings
    void Leave(GuideType type);
    void SetRecord(const Json& record);
    void RemoveGuideDic(GuideType type);

private:
    void SetRow(GuideClass& guide, const Shared<CFG_Vantor_guide>& row);
    void UpdateNewbieGuideNext(GuideClass& guide);
    void ShowAgain(const GuideClass& guide, const std::string& placeBefore);
    void End(GuideType type, When when);
    void ShowBag();
    static void OpenRewardDataShow(const std::string& guideId, const Shared<RewardData>& reward);
    static void PutOn(const std::string& elementId);

    Map<GuideType, Shared<GuideClass>> mGuideDic;
    Shared<UserGuide> mUserGuide; // the last that came, whatever guide it was for
    RoomButtons away_;
};
