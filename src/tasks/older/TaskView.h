// TaskView: the older page of the tasks; its work is UITask's.
#pragma once

#include "ui/mvc/BaseView.h"

class TaskView final : public brask::uikit::BaseView {
    DESCRIBED(TaskView)

protected:
    void ParseViewCfgData() override;
};
