// FeedCall: asks for posts and for what people say about them. What nobody wrote is left out.
//
//   FeedCall::AskForPage(PROTOCOLS::circlecircleMine, {{"page", page}}, "post_list", show, refused);
#pragma once

#include "net/http/SharedCall.h"
#include "social/feed/CommentData.h"

namespace FeedCall {

inline Callback<Json> Refused(const Callback<>& refused) {
    return [refused](const Json&) { refused(); };
}

// For something the user did: takes it back, and says why.
inline Callback<Json> Undone(const Callback<>& refused) {
    return [refused](const Json& refusal) {
        refused();
        SharedCall::SayRefused(refusal);
    };
}

// Likes something said, or keeps a room. `answered` hears whether the server has agreed.
inline void Vote(const char* path, const SharedCall::Form& form, const Callback<bool>& answered) {
    SharedCall::Ask(path, form, Callback<Json>([answered](const Json&) { answered(true); }),
                    Undone([answered] { answered(false); }), Asking::Quiet);
}

// For requests that switch something of a post on and off in turn, and tell by `field` how it is now. It may have been
// switched on another phone, too: then once more sets it right.
inline void Switch(const char* path, const std::string& post, const char* field, bool wanted,
                   const Callback<Json>& done, const Callback<Json>& refused,
                   Asking how = Asking::Busy) {
    const SharedCall::Form form{{"post_id", post}};
    auto check = [=](const Json& reply) {
        if (reply[field].AsInt(wanted) == int(wanted))
            done(reply);
        else
            SharedCall::Ask(path, form, done, refused, how);
    };
    SharedCall::Ask(path, form, Callback<Json>(check), refused, how);
}

// One record, which stands in the reply by this name.
template <class R>
void AskFor(const char* path, const SharedCall::Form& form, const char* name,
            const Callback<Shared<R>>& action, const Callback<>& refused,
            Asking how = Asking::Busy) {
    SharedCall::Ask(path, form, SharedCall::Read<R>(name, action), Refused(refused), how);
}

// Leaves out what has no author, also among the replies.
template <class R>
void KeepWritten(List<Shared<R>>& rows) {
    std::erase_if(rows, [](const auto& row) { return !row || !row->master; });
    if constexpr (std::derived_from<R, SaidData>)
        for (const auto& said : rows)
            said->CatchUp();
    if constexpr (std::same_as<R, CommentData>)
        for (const auto& comment : rows)
            KeepWritten(comment->replys);
}

template <class R>
void AskForPage(const char* path, const SharedCall::Form& form, const char* name,
                const Callback<Shared<R>>& action, const Callback<>& refused,
                Asking how = Asking::Busy) {
    Callback<Shared<R>> take = [action](const Shared<R>& page) {
        KeepWritten(page->list);
        action(page);
    };
    AskFor(path, form, name, take, refused, how);
}

} // namespace FeedCall
