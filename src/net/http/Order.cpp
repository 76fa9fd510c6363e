#include "net/http/Order.h"

#include "core/events/Watcher.h"
#include "engine/scene/Tween.h"
#include "ui/stack/UILoading.h"
#include "util/GameTool.h"

#include <deque>
#include <map>
#include <optional>
#include <set>

using Order::Trace;

namespace {

// One order, until it is known what became of it. The callbacks here are nobody's: the answer counts wherever the user is.
struct Sent {
    Order::Request request;
    Trace trace;
    Callback<Json> done, failed;
    // Also while its trace is looked for: the page could change what was ordered. None for who shows that by themselves.
    std::shared_ptr<Awaited> busy = {};

    void ShowBusy(bool is) const {
        if (busy)
            busy->Set(is);
    }
};

// What nobody knows of.
struct Doubt {
    Trace trace;
    double since = 0; // when the user read so, in Clock::SinceStart()
    Json found = {};  // it has become known since, and they haven't heard of it
};
} // namespace

// By mark. One that is asked for again stays until its turn comes: others may look at it before.
static PerWorld<std::map<std::string, Doubt>> doubts;
static PerWorld<std::set<std::string>> underWay; // marks
// Of those with a sum; the first is under way.
static PerWorld<std::deque<std::function<void()>>> turns;

// Whoever asks for the same so much later wants another one.
static bool IsLongAgo(const Doubt& doubt) {
    constexpr double patience = 600;
    return Clock::SinceStart() > doubt.since + patience;
}

// -- Turns ---------------------------------------------------------------------------------------------------------

static void TakeTurn(const Sent& order, const std::function<void()>& begin) {
    if (!order.trace.startSum)
        return begin();
    turns->push_back(begin);
    if (turns->size() == 1)
        begin();
}

static void EndTurn(const Sent& order) {
    if (!order.trace.startSum)
        return;
    turns->pop_front();
    if (!turns->empty())
        std::function(turns->front())();
}

static void End(const Sent& order, const Callback<Json>& then, const Json& reply) {
    underWay->erase(order.trace.mark);
    order.ShowBusy(false);
    EndTurn(order);
    then(reply);
}

// -- What nobody knows ---------------------------------------------------------------------------------------------

// In its turn only.
static void LookInto(const Trace& trace, const std::function<void()>& then) {
    trace.look(Callback<Json>([=](const Json& found) {
        const auto doubt = doubts->find(trace.mark);
        if (found.Size() > 0)
            doubt->second.found = found;
        else if (!found.IsNull() || IsLongAgo(doubt->second))
            doubts->erase(doubt);
        then();
    }));
}

static bool IsOpen(const Doubt& doubt) { return doubt.found.Size() == 0; }

// What was paid is to leave the purse, too, when the user orders nothing more. Who has ordered the same again since then has
// a doubt of their own, or none.
static void LookLater(const Sent& order, double since, float pause) {
    auto isOpen = [=] {
        const auto doubt = doubts->find(order.trace.mark);
        return doubt != doubts->end() && doubt->second.since == since && IsOpen(doubt->second);
    };
    if (!order.trace.startSum || !isOpen())
        return;
    auto look = [=] {
        auto end = [=] {
            EndTurn(order);
            LookLater(order, since, 2 * pause);
        };
        // Without a network the user would be asked what to do, again and again.
        isOpen() && GameTool::NetAvailable() ? LookInto(order.trace, end) : end();
    };
    engine::CallLater(WebManager::GetInstance(), pause, [=] { TakeTurn(order, look); });
}

// -- The request ---------------------------------------------------------------------------------------------------

static void Request(const Sent& order) {
    constexpr float pause = 1; // it may still be at work
    auto judge = [=](const Json& found) {
        if (!found.IsNull())
            return End(order, found.Size() > 0 ? order.done : order.failed, found);
        const double now = Clock::SinceStart();
        (*doubts)[order.trace.mark] = Doubt{order.trace, now};
        Watcher::Dispatch(WebManager::Says, 3, order.trace.inDoubt);
        End(order, order.failed, Json());
        LookLater(order, now, 15);
    };
    auto refused = [=](const Json& refusal) {
        if (!refusal.IsNull())
            return End(order, order.failed, refusal);
        order.ShowBusy(true);
        auto look = [=] { order.trace.look(Callback<Json>(judge)); };
        engine::CallLater(WebManager::GetInstance(), pause, look);
    };
    if (order.trace.startSum && !order.trace.startSum())
        return End(order, order.failed, Json::Object());
    order.ShowBusy(
        false); // it has a sign of its own, which goes when the user is asked whether to try again
    order.request(Callback<Json>([=](const Json& reply) { End(order, order.done, reply); }),
                  Callback<Json>(refused));
}

// What is in doubt may be in the same sum: that comes first, or one could be taken for the other. What stays in doubt holds
// up nobody else.
static void Ask(const Sent& order, const std::set<std::string>& seen = {}) {
    auto isInSum = [&](const auto& entry) {
        const auto& [mark, doubt] = entry;
        return doubt.trace.startSum && IsOpen(doubt) && !seen.contains(mark);
    };
    auto other = std::ranges::find_if(*doubts, isInSum);
    if (!order.trace.startSum || other == doubts->end()) {
        auto request = [=] { Request(order); };
        return order.trace.prepare ? order.trace.prepare(Callback<>(request)) : request();
    }
    const Trace trace = other->second.trace;
    LookInto(trace, [=] {
        auto looked = seen;
        looked.insert(trace.mark);
        Ask(order, looked);
    });
}

// -- What was in doubt ---------------------------------------------------------------------------------------------

// Meanwhile others may go on. Who doesn't want it again has seen it, and the next one is another.
static void AskUser(const Sent& order) {
    EndTurn(order);
    order.ShowBusy(false);
    auto answered = [=](bool again) {
        if (again) {
            order.ShowBusy(true);
            return TakeTurn(order, [=] { Ask(order); });
        }
        underWay->erase(order.trace.mark);
        order.failed(Json());
    };
    Watcher::Dispatch(Order::MayBeSecond, Callback<bool>(answered));
}

static void AskAgain(const Sent& order, const Doubt& before) {
    if (order.trace.startSum && IsLongAgo(before)) { // the sum is to know of the first
        (*doubts)[order.trace.mark] = before;
        return Ask(order);
    }
    if (before.found.Size() > 0)
        return End(order, order.done, before.found);
    before.trace.look(Callback<Json>([=](const Json& found) {
        if (found.IsNull())
            AskUser(order);
        else
            found.Size() > 0 ? End(order, order.done, found) : Ask(order);
    }));
}

static void Begin(const Sent& order) {
    if (!underWay->insert(order.trace.mark).second) {
        Watcher::Dispatch(WebManager::Says, 3, "还在进行，请稍等");
        return order.failed(Json());
    }
    order.ShowBusy(true);
    TakeTurn(order, [=] {
        const auto before = doubts->extract(order.trace.mark);
        before ? AskAgain(order, before.mapped()) : Ask(order);
    });
}

void Order::Send(const Request& request, const Trace& trace, const Callback<Json>& done,
                 const Callback<Json>& failed) {
    Begin({request, trace, done, failed});
}

void Order::Send(const std::string& path, const SharedCall::Form& form, const Trace& trace,
                 const Callback<Json>& done, const Callback<Json>& failed, Asking how) {
    auto request = [=](const Callback<Json>& granted, const Callback<Json>& refused) {
        SharedCall::Ask(path, form, granted, refused, how | Asking::Unseen);
    };
    Begin({request, trace, done, failed,
           Has(how, Asking::Quiet) ? nullptr : std::make_shared<Awaited>()});
}

Json Order::TakeKnown(const std::string& mark) {
    const auto doubt = doubts->find(mark);
    if (doubt == doubts->end() || IsLongAgo(doubt->second))
        return Json::Object();
    const Json found = doubt->second.found;
    if (found.Size() > 0)
        doubts->erase(doubt);
    return found;
}

// -- Traces --------------------------------------------------------------------------------------------------------

Trace Order::In(const std::string& mark, const std::string& path, const SharedCall::Form& form,
                const std::function<Json(const Json&)>& find) {
    auto look = [=](const Callback<Json>& found) {
        SharedCall::Ask(path, form, Callback<Json>([=](const Json& reply) { found(find(reply)); }),
                        Callback<Json>([=](const Json&) { found(Json()); }), Asking::Quiet);
    };
    return {mark, look};
}

Trace Order::In(const std::string& mark, const Pages::List& list,
                const std::function<bool(const Json&)>& isIt) {
    return {mark, [=](const Callback<Json>& found) { Pages::Find(list, isIt, found); }};
}

// The list may be refused, or too long to read first: then one that is like it may be an older one.
Trace Order::NewIn(const std::string& mark, const Pages::List& list, const std::string& id,
                   const std::function<bool(const Json&)>& isLike) {
    using Ids = std::set<std::string>;
    auto before = std::make_shared<std::optional<Ids>>();
    auto look = [=](const Callback<Json>& found) {
        auto isIt = [=](const Json& row) {
            return isLike(row) && !(*before && (*before)->contains(row[id].AsText()));
        };
        auto judge = [=](const Json& row) { found(*before || row.Size() == 0 ? row : Json()); };
        Pages::Find(list, isIt, Callback<Json>(judge));
    };
    auto prepare = [=](const Callback<>& ready) {
        constexpr int pages = 3; // each is one more to wait for
        auto ids = std::make_shared<Ids>();
        auto keep = [=](const Json& row) {
            ids->insert(row[id].AsText());
            return false;
        };
        auto end = [=](const Json& isRead) {
            *before = isRead.IsNull() ? std::nullopt : std::optional(*ids);
            ready();
        };
        Pages::Find(list, keep, Callback<Json>(end), Asking::Regular | Asking::Again, pages);
    };
    return {mark, look, {}, prepare};
}

Trace Order::Change(const std::string& mark, const std::function<void(const Callback<Json>&)>& read,
                    const std::function<bool(const Json&, const Json&)>& hasHappened) {
    auto before = std::make_shared<Json>();
    auto look = [=](const Callback<Json>& found) {
        read(Callback<Json>([=](const Json& now) {
            if (now.IsNull() || before->IsNull())
                found(Json());
            else
                found(hasHappened(*before, now) ? Json::Object({{"now", now}}) : Json::Object());
        }));
    };
    auto prepare = [=](const Callback<>& ready) {
        read(Callback<Json>([=](const Json& now) {
            *before = now;
            ready();
        }));
    };
    return {mark, look, {}, prepare};
}
