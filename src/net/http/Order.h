// Order: asks for what must not happen twice. When no answer comes, it looks for what a yes would have left, and whoever
// asks for the same again is only told what became of it. If nobody can tell, they are asked before it goes out again.
//
//   Order::Send(PROTOCOLS::circlePublish, form,
//               Order::In("post " + id, {PROTOCOLS::circlecircleMine, {{"page", 1}}, "post_list.list"}, isIt), posted, refused);
//
// Look for what no other order leaves: an id, a file's name, all that was asked for. The user may have a second device that
// orders, too.
#pragma once

#include "core/events/EventBus.h"
#include "net/http/Pages.h"

namespace Order {

struct Trace {
    std::string mark; // what is ordered
    // Gives what is there by now, {} without it, null when nobody can tell. Its callbacks belong to nobody: whoever asks may
    // have closed.
    std::function<void(const Callback<Json>& found)> look;
    // Set for what takes from a sum, the purse's, say, and run when it is to go out: false keeps it here. One of these is
    // under way at a time, or nobody could tell which of two was paid; and who asks for the same much later wants another.
    std::function<bool()> startSum = {};
    // Learns what has to be known before it goes out.
    std::function<void(const Callback<>& ready)> prepare = {};
    // What the user reads when nobody can tell.
    std::string inDoubt = "没有收到回应,请先查看是否已成功";
};
// What `find` sees in the answer of `path`.
Trace In(const std::string& mark, const std::string& path, const SharedCall::Form& form,
         const std::function<Json(const Json& reply)>& find);
// A row of a list.
Trace In(const std::string& mark, const Pages::List& list,
         const std::function<bool(const Json& row)>& isIt);
// One of several that look alike: a row that wasn't there before. `id` is the name of what tells them apart.
Trace NewIn(const std::string& mark, const Pages::List& list, const std::string& id,
            const std::function<bool(const Json& row)>& isLike);
// A change of what is there before: `read` gives that, null when nobody can tell.
Trace Change(const std::string& mark, const std::function<void(const Callback<Json>& told)>& read,
             const std::function<bool(const Json& before, const Json& now)>& hasHappened);

// `done` gets the reply, or what was found. `failed` gets the refusal, {} when it surely didn't happen, and null when
// nobody knows, or while the same is under way.
void Send(const std::string& path, const SharedCall::Form& form, const Trace& trace,
          const Callback<Json>& done, const Callback<Json>& failed, Asking how = Asking::Busy);
// A request of the caller's own, with files in it, say. It asks with Asking::Unseen.
using Request = std::function<void(const Callback<Json>& done, const Callback<Json>& failed)>;
void Send(const Request& request, const Trace& trace, const Callback<Json>& done,
          const Callback<Json>& failed);

// Nobody can tell whether it happened, and the user asks for it again. The answer is true if it is to go out once more.
constexpr Event<Callback<bool>> MayBeSecond{"Order.MayBeSecond"};

// What has become known of an order that was in doubt, and {} without one. It is for a request that has some of the same
// in it, and tells the user.
Json TakeKnown(const std::string& mark);

} // namespace Order
