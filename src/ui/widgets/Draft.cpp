#include "ui/widgets/Draft.h"

#include "engine/controls/InputField.h"

DESCRIBE(Draft, Behaviour)

static PerWorld<Map<std::string, std::string>> drafts; // by what they are about

void Draft::Created() {
    field_ = Get<engine::InputField>();
    field_->changed.Add({this, &Draft::Keep});
}

// Another page may have changed the draft.
void Draft::Enabled() {
    if (!about_.empty())
        field_->SetText(Begun());
}

std::string Draft::Begun() const {
    const auto* draft = drafts->Get(about_);
    return draft ? *draft : now_;
}

// Reads the field again, since others who heard of the change may have cut the text.
void Draft::Keep(const std::string&) {
    if (about_.empty())
        return;
    if (field_->Text() == now_)
        drafts->erase(about_);
    else
        (*drafts)[about_] = field_->Text();
}

void Draft::Show(const Ref<engine::InputField>& field, const std::string& about,
                 const std::string& now) {
    auto draft = field->ThisNode().GetOrAdd<Draft>();
    draft->about_ = about;
    draft->now_ = field->Rules().Allowed(now, "", ""); // cut as the field does it
    field->SetText(about.empty() ? now : draft->Begun());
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
    const auto* draft = drafts->Get(about);
    if (!draft || engine::Trim(*draft) != engine::Trim(text)) // what is sent may be trimmed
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
