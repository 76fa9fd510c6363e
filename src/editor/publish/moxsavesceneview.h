// moxsavesceneview: asks before something is saved, published or deleted. Who closes it without an answer goes on as
// before.
//
//   savescene->SetText("是否发布场景");
//   savescene->ShowForm({this, &DecorationForm::OnSeledRelease});
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class Label;
}

class moxsavesceneview final : public MoxForm {
    DESCRIBED(moxsavesceneview)

    using MoxForm::ShowForm;
    void ShowForm(const Callback<bool>& callback);
    void CloseForm() override { HideForm(); }
    void SetText(const std::string& tip);

    void OnSelect() { Answer(true); }
    void OnCancel() { Answer(false); }

protected:
    void OnRegEvent() override;
    void OnDisRegEvent() override;

private:
    void Answer(bool yes);

    Callback<bool> getcb;
    Ref<engine::Label> viewtip; // from the template
};
