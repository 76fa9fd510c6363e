// SKTeacherTask: a class waits for a teacher. Each answer that the user judges well counts.
#pragma once

#include "games/spacewolf/tasks/SKTaskBase.h"

class SKTeacherTask final : public SKTaskBase {
    DESCRIBED(SKTeacherTask)
    using SKTaskBase::SKTaskBase;

    void Start(int line) override;
    void ReStart() override;
    void Pause() override;
    void Trigger(const Ref<TaskTriggerModel>& trigger) override;
    void NobodyCame();
    void TaskCom();
    void End(bool isfinish) override;
    void Refused() override;
    void Reset() override;

private:
    void CreateStartModel();
    bool IsTeaching() const;

    // Where the user came in; it stays in sight until the class is over.
    Ref<TaskTriggerModel> entrance_;
};
