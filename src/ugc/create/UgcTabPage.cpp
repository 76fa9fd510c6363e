#include "ugc/create/UgcTabPage.h"

DESCRIBE(UgcTabPage, MoxForm)

void UgcTabPage::OpenForm() {
    MoxForm::OpenForm();
    how_ = Asking::Busy;
    Load();
}
void UgcTabPage::CloseForm() {
    HideForm();
    again_.End();
}

Callback<Json> UgcTabPage::Refused() {
    return {this, [this](const Json& refusal) {
                const bool hasGivenUp = refusal.IsNull(); // no answer: the user was asked
                if (!Visible() || hasGivenUp)
                    return;
                how_ = Asking::Quiet; // the busy sign would keep the user on this tab
                if (again_.LaterOnce({this, &UgcTabPage::Load}) == 1)
                    SharedCall::SayRefused(refusal);
            }};
}
