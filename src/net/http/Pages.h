// Pages: looks through a list of the API to its end, whatever size its pages have.
#pragma once

#include "net/http/SharedCall.h"

namespace Pages {

struct List {
    std::string path;
    SharedCall::Form form; // the number of the first "page"; without one there are no others
    std::string rows;      // where they stand in a reply: "post_list.list"
    bool operator==(const List&) const = default;
};
// `found` gets the first row that is it, {} when none is, and null when the server doesn't show them all, or there are more
// than so many pages.
void Find(const List& list, const std::function<bool(const Json& row)>& isIt,
          const Callback<Json>& found, Asking how = Asking::Quiet);
// `read` gets all rows, or those before a page that is refused; when that is the first one, `refused` is called.
void ReadAll(const List& list, const Callback<Json>& read, Asking how = Asking::Busy,
             const Callback<>& refused = {});

} // namespace Pages
