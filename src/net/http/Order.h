// Order: asks for what must not happen twice. When no answer comes, it looks for what a yes would have left, and whoever
// asks for the same again is only told what became of it.
//
//   Order::Send(PROTOCOLS::circlePublish, form,
//               Order::In("post " + id, PROTOCOLS::circlecircleMine, {{"page", 1}}, "post_list.list", isIt), posted, refused);
#pragma once

#include "net/http/SharedCall.h"

namespace Order {

struct Trace {
    std::string mark; // what is ordered
    // Gives what is there by now, {} without it, null when nobody answers. Its callbacks belong to nobody: whoever asks may
    // have closed.
    std::function<void(const Callback<Json>& found)> look;
    // Set for what shows only in a sum, the purse's, say, and run when it is to go out: false keeps it here. One of these is
    // under way at a time, or nobody could tell which of two was paid; and who asks for the same much later wants another.
    std::function<bool()> startSum = {};
};
// What `find` sees in the answer of `path`.
Trace In(const std::string& mark, const std::string& path, const SharedCall::Form& form,
         const std::function<Json(const Json& reply)>& find);
// One of its rows, such as "post_list.list".
Trace In(const std::string& mark, const std::string& path, const SharedCall::Form& form,
         const std::string& rows, const std::function<bool(const Json& row)>& isIt);

// `done` gets the reply, or what was found. `failed` gets the refusal, {} when it surely didn't happen, and null when
// nobody knows, or while the same is under way.
void Send(const std::string& path, const SharedCall::Form& form, const Trace& trace,
          const Callback<Json>& done, const Callback<Json>& failed, Asking how = Asking::Busy);
// A request of the caller's own, with files in it, say. It asks with Asking::Unseen.
using Request = std::function<void(const Callback<Json>& done, const Callback<Json>& failed)>;
void Send(const Request& request, const Trace& trace, const Callback<Json>& done,
          const Callback<Json>& failed);

// For what makes a list longer by one that looks like others: it is asked for before, too.
struct Listed {
    const char* path;
    SharedCall::Form form;
    const char *rows, *id;
    SharedCall::Form like = {}; // what else the new row has in it
};
// `done` gets the reply, or the new row.
void SendForNew(const std::string& path, const SharedCall::Form& form, const std::string& mark,
                const Listed& where, const Callback<Json>& done, const Callback<Json>& failed);

// What has become known of an order that was in doubt, and {} without one. It is for a request that has some of the same
// in it, and tells the user.
Json TakeKnown(const std::string& mark);

} // namespace Order
