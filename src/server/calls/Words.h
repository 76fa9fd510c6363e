// Words: what the user says on a board or below something. It stands there once, though its answer may get lost.
//
//   Words::Say(PROTOCOLS::sceneComment, {{"scene_id", id}, {"content", text}},
//              {text, {PROTOCOLS::sceneCommentList, {{"scene_id", id}, {"page", 1}}, "comment.list"}},
//              SharedCall::Read("comment", said).Or(refused), refused);
#pragma once

#include "net/http/Pages.h"

namespace Words {

struct There {
    std::string text;
    Pages::List list;
    const char* content = "content"; // of a row: its text
};
// `done` gets the reply, or the row as "comment".
void Say(const std::string& path, const SharedCall::Form& form, const There& there,
         const Callback<Json>& done, const Callback<Json>& refused, Asking how = Asking::Busy);

} // namespace Words
