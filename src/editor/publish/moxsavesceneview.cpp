#include "editor/publish/moxsavesceneview.h"

#include "engine/ui/Label.h"
#include "home/views/ScenePreForm.h"
#include "util/ConstantUtils.h"

DESCRIBE(moxsavesceneview, MoxForm, FIELDS(viewtip), METHODS(OnSelect, OnCancel, CloseForm))

// The way into the room would lie over it.
static void ShowWayIn(bool show) {
    if (auto bar = ScenePreForm::Instance())
        bar->SetVisible(show);
}
void moxsavesceneview::OnRegEvent() {
    MoxForm::OnRegEvent();
    ShowWayIn(false);
}
void moxsavesceneview::OnDisRegEvent() {
    MoxForm::OnDisRegEvent();
    ShowWayIn(true);
}

void moxsavesceneview::SetText(const std::string& tip) {
    ConstantUtils::SetMultipleLanguageText(viewtip, tip);
}

void moxsavesceneview::ShowForm(const Callback<bool>& callback) {
    getcb = callback;
    OpenForm();
}

void moxsavesceneview::Answer(bool yes) {
    auto answered = std::exchange(getcb, {});
    CloseForm();
    answered(yes);
}
