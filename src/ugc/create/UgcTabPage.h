// UgcTabPage: a tab of the create hub with lists of UgcCreateProxy. What is refused is asked for again as long as the tab is
// open, and the user reads it once.
#pragma once

#include "core/module/MoxForm.h"
#include "core/timers/Retry.h"
#include "net/http/SharedCall.h"

class UgcTabPage : public MoxForm {
public:
    DESCRIBED(UgcTabPage)

    void OpenForm() override;
    void CloseForm() override;

protected:
    virtual void Load() = 0; // also after a refusal; what is known comes at once
    Callback<Json> Refused();
    Asking How() const { return how_; }

private:
    Retry again_{this, 1};
    Asking how_ = Asking::Busy;
};
