#include "net/http/UntilThere.h"

void UntilThere::Ask(const std::string& path, const SharedCall::Form& form,
                     const Callback<Json>& done) {
    Ask(path, form, SharedCall::Reading([done](const Json& reply) {
            done(reply);
            return true;
        }));
}

void UntilThere::Ask(const std::string& path, const SharedCall::Form& form,
                     const SharedCall::Reading& done) {
    End();
    AskNow(path, form, done);
}

void UntilThere::End() {
    ++asked_;
    again_.End();
}

void UntilThere::AskNow(const std::string& path, const SharedCall::Form& form,
                        const SharedCall::Reading& done) {
    Callback<Json> refused(owner_, [=, this, asked = asked_](const Json&) {
        if (asked == asked_)
            again_.Later({owner_, [=, this] { AskNow(path, form, done); }});
    });
    Callback<Json> came(owner_, [=, this, asked = asked_](const Json& reply) {
        if (asked == asked_)
            done.Or(refused)(reply);
    });
    SharedCall::Ask(path, form, came, refused, Asking::Quiet | Asking::Regular);
}
