#include "net/http/UntilThere.h"

static SharedCall::Reading Whole(const Callback<Json>& done) {
    return SharedCall::Reading([done](const Json& reply) {
        done(reply);
        return true;
    });
}

void UntilThere::Ask(const std::string& path, const SharedCall::Form& form,
                     const Callback<Json>& done) {
    AskFor({path, form, ""}, Whole(done));
}
void UntilThere::Ask(const std::string& path, const SharedCall::Form& form,
                     const SharedCall::Reading& done) {
    AskFor({path, form, ""}, done);
}
void UntilThere::Ask(const Pages::List& list, const Callback<Json>& rows) {
    AskFor(list, Whole(rows));
}

void UntilThere::AskFor(const Pages::List& what, const SharedCall::Reading& done) {
    done_ = done;
    isOutdated_ = isOnItsWay_ && what == what_;
    if (isOutdated_)
        return;
    End();
    what_ = what;
    AskNow();
}

void UntilThere::End() {
    ++asked_;
    isOnItsWay_ = isOutdated_ = false;
    again_.End();
}

void UntilThere::AskNow() {
    isOnItsWay_ = true;
    auto ifWanted = [this, asked = ++asked_](const std::function<void(const Json&)>& then) {
        return Callback<Json>(owner_, [=, this](const Json& reply) {
            if (asked == asked_)
                then(reply);
        });
    };
    const auto came = ifWanted([this](const Json& reply) { OnAnswer(reply); }),
               refused = ifWanted([this](const Json&) { OnRefused(); });
    constexpr Asking how = Asking::Quiet | Asking::Regular;
    if (what_.rows.empty())
        SharedCall::Ask(what_.path, what_.form, came, refused, how);
    else
        Pages::ReadAll(what_, came, how, Callback<>([refused] { refused(Json()); }));
}

void UntilThere::OnAnswer(const Json& reply) {
    isOnItsWay_ = false;
    const bool isOutdated = std::exchange(isOutdated_, false);
    const SharedCall::Reading done = *done_; // a copy, as it may ask for something else
    const int asked = asked_;
    const bool isThere = done(reply);
    if (asked != asked_)
        return;
    if (!isThere)
        OnRefused();
    else if (isOutdated)
        AskNow();
}

void UntilThere::OnRefused() {
    isOnItsWay_ = isOutdated_ = false;
    again_.Later({owner_, [this] { AskNow(); }});
}
