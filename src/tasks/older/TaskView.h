// TaskView: the older page of the tasks; its work is UITask's.
#pragma once

#include "ui/mvc/BaseView.h"

class TaskView final : public brask::uikit::BaseView {
    DESCRIBED(TaskView)
    TaskView()
        : BaseView({.mPrefabPath = "Task/UITask",
                    .mRootNodeLayer = UILayer::System,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};
