/*
 * Asks a yes-or-no question and hands the answer to the callback given with it. It has
 * ScenePreForm make room from registering its events until they are removed.
 */
#include "editor/publish/moxsavesceneview.h"

#include "engine/ui/Label.h"
#include "home/views/ScenePreForm.h"
#include "util/ConstantUtils.h"

DESCRIBE(moxsavesceneview, MoxForm, FIELDS(viewtip), METHODS(OnSelect, OnCancel, CloseForm))

void moxsavesceneview::OnRegEvent() {
    MoxForm::OnRegEvent();
    ScenePreForm::MakeRoom(this, true);
}
void moxsavesceneview::OnDisRegEvent() {
    MoxForm::OnDisRegEvent();
    ScenePreForm::MakeRoom(this, false);
}

void moxsavesceneview::SetText(const std::string& tip) {
    ConstantUtils::SetMultipleLanguageText(viewtip, tip);
}

void moxsavesceneview::ShowForm(const Callback<bool>& callback) {
    getcb = callback;
    OpenForm();
}

void moxsavesceneview::Answer(bool yes) {
    // Taken out before anything else, so a question asked from within the answer keeps its own
    // callback.
    auto answered = std::exchange(getcb, {});
    CloseForm();
    answered(yes);
}
