// NewbieSceneTaskController: asks for the goals of a room as soon as the user is in it, and opens their panel.
#pragma once

#include "net/http/UntilThere.h"
#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseProxy.h"

class NewbieSceneTaskView;

class NewbieSceneTaskProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(NewbieSceneTaskProxy)
    using Answer = Callback<Json>;

    static void TaskGuide(UntilThere& guide, int type, const Answer& success);
    static void TaskGuideReceive(int type, int target_id, const Answer& success,
                                 const Answer& fail);
};

class NewbieSceneTaskController final : public brask::uikit::BaseController {
    DESCRIBED(NewbieSceneTaskController)

    static Ref<NewbieSceneTaskController> GetInstance() { return instance; }

    void Init() override;
    // What it brings comes with NewbieSceneTask_Pop; `end` follows any answer.
    void TaskGuideReceive(int target_id, const Callback<>& end);

private:
    void InitTaskGuide();
    void Show();
    void MarkTaken(int target_id);
    void OnOpenView(const Any& room_type);
    void OnCloseView();
    void OnRoom();
    void OnProgress(const Json&, const Json&) { OnRoom(); }

    static inline Ref<NewbieSceneTaskController> instance;
    Ref<NewbieSceneTaskDataModel> mDataModel;
    Ref<NewbieSceneTaskView> mView;
    UntilThere guide_{this};
};
