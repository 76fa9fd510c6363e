/*
 * Keeps one question going until a reader accepts its answer. Each Ask ends in AskFor, which marks
 * the same question under way as outdated or starts anew through AskNow. A reply that the reader
 * rejects goes the way of a failed request, to OnRefused.
 */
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
    // Compared before what_ is overwritten; the answer under way then goes to the new done_.
    isOutdated_ = isOnItsWay_ && what == what_;
    if (isOutdated_)
        return;
    End();
    what_ = what;
    AskNow();
}

void UntilThere::End() {
    question_.Next();
    isOnItsWay_ = isOutdated_ = false;
    again_.End();
}

void UntilThere::AskNow() {
    isOnItsWay_ = true;
    question_.Next();
    auto came = question_.IfWanted([this](const Json& reply) { OnAnswer(reply); });
    auto refused = question_.IfWanted([this] { OnRefused(); });
    // Regular, as OnRefused does the repeating here.
    constexpr Asking how = Asking::Quiet | Asking::Regular;
    if (what_.rows.empty())
        SharedCall::Ask(what_.path, what_.form, came, [refused](const Json&) { refused(); }, how);
    else
        Pages::ReadAll(what_, came, how, refused);
}

void UntilThere::OnAnswer(const Json& reply) {
    isOnItsWay_ = false;
    const bool isOutdated = std::exchange(isOutdated_, false);
    const SharedCall::Reading done = *done_; // a copy, as it may ask for something else
    // Taken before the reader runs: if that calls Ask or End, the state below is no longer this
    // answer's to change.
    const auto isWanted = question_.StillWanted();
    const bool isThere = done(reply);
    if (!isWanted())
        return;
    if (!isThere)
        OnRefused();
    else if (isOutdated)
        AskNow();
}

void UntilThere::OnRefused() {
    // The retry asks afresh, which also serves an outdated question.
    isOnItsWay_ = isOutdated_ = false;
    again_.Later({owner_, [this] { AskNow(); }});
}
