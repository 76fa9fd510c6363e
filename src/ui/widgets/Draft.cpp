#include "ui/widgets/Draft.h"

#include "engine/controls/InputField.h"

DESCRIBE(Draft, Behaviour)

static PerWorld<Map<std::string, std::string>> drafts; // by what they are about

void Draft::Created() {
    field_ = Get<engine::InputField>();
    field_->changed.Add({this, &Draft::Keep});
}

// Another page may have gone on with it.
void Draft::Enabled() {
    if (!about_.empty())
        field_->SetText((*drafts)[about_]);
}

// Others who hear of the change may have cut it.
void Draft::Keep(const std::string&) {
    if (!about_.empty())
        (*drafts)[about_] = field_->Text();
}

void Draft::Show(const Ref<engine::InputField>& field, const std::string& about) {
    field->ThisNode().GetOrAdd<Draft>()->about_ = about;
    field->SetText(about.empty() ? "" : (*drafts)[about]);
}

std::string Draft::About(const Ref<engine::InputField>& field) {
    return field->Get<Draft>()->about_;
}

void Draft::ShowAnew(const std::string& about) {
    for (const auto& shown : Node::FindBehaviours<Draft>())
        if (shown->about_ == about)
            shown->Enabled();
}

void Draft::Forget(const std::string& about, const std::string& text) {
    if ((*drafts)[about] != text)
        return;
    drafts->erase(about);
    ShowAnew(about);
}

void Draft::GiveBack(const std::string& about, const std::string& text) {
    std::string& draft = (*drafts)[about];
    if (!draft.empty())
        return;
    draft = text;
    ShowAnew(about);
}
