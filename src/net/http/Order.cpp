#include "net/http/Order.h"

#include "core/events/Watcher.h"
#include "engine/scene/Tween.h"

#include <deque>
#include <map>
#include <set>

using Order::Trace;

namespace {

// One order, until it is known what became of it. The callbacks here are nobody's: the answer counts wherever the user is.
struct Sent {
    Order::Request request;
    Trace trace;
    Callback<Json> done, failed;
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

static void EndTurn(const Sent& order) {
    if (!order.trace.startSum)
        return;
    turns->pop_front();
    if (!turns->empty())
        std::function(turns->front())();
}

static void End(const Sent& order, const Callback<Json>& then, const Json& reply) {
    underWay->erase(order.trace.mark);
    EndTurn(order);
    then(reply);
}

static void Look(const Sent& order, const Trace& trace, const Callback<Json>& known) {
    trace.look(Callback<Json>([=](const Json& found) {
        if (!found.IsNull())
            return known(found);
        (*doubts)[trace.mark] = Doubt{trace, Clock::SinceStart()};
        underWay->erase(trace.mark);
        EndTurn(order);
        Watcher::Dispatch(WebManager::Says, 3, "没有收到回应,请先查看是否已成功");
        order.failed(Json());
    }));
}

static void Ask(const Sent& order) {
    constexpr float pause = 1; // it may still be at work
    auto known = [=](const Json& found) {
        End(order, found.Size() > 0 ? order.done : order.failed, found);
    };
    auto refused = [=](const Json& refusal) {
        if (!refusal.IsNull())
            return End(order, order.failed, refusal);
        auto look = [=] { Look(order, order.trace, Callback<Json>(known)); };
        engine::CallLater(WebManager::GetInstance(), pause, look);
    };
    if (order.trace.startSum && !order.trace.startSum())
        return End(order, order.failed, Json::Object());
    order.request(Callback<Json>([=](const Json& reply) { End(order, order.done, reply); }),
                  Callback<Json>(refused));
}

// What is in doubt may be in the same sum: that comes first, or one could be taken for the other.
static void AskInTurn(const Sent& order) {
    auto isInSum = [](const auto& entry) {
        return entry.second.trace.startSum && entry.second.found.Size() == 0;
    };
    auto other = std::ranges::find_if(*doubts, isInSum);
    if (!order.trace.startSum || other == doubts->end())
        return Ask(order);
    const Trace trace = other->second.trace;
    trace.look(Callback<Json>([=](const Json& found) {
        if (found.IsNull()) {
            End(order, order.failed, Json::Object()); // it wasn't sent
            // In place of what the page has said.
            return Watcher::Dispatch(WebManager::Says, 3, "上一笔还没有确认，请稍后再试");
        }
        if (found.Size() > 0)
            doubts->at(trace.mark).found = found;
        else
            doubts->erase(trace.mark);
        AskInTurn(order);
    }));
}

static void AskAgain(const Sent& order, const Doubt& before) {
    if (order.trace.startSum && IsLongAgo(before)) { // the sum is to know of the first
        (*doubts)[order.trace.mark] = before;
        return AskInTurn(order);
    }
    if (before.found.Size() > 0)
        return End(order, order.done, before.found);
    Look(order, before.trace, Callback<Json>([=](const Json& found) {
             found.Size() > 0 ? End(order, order.done, found) : AskInTurn(order);
         }));
}

void Order::Send(const Request& request, const Trace& trace, const Callback<Json>& done,
                 const Callback<Json>& failed) {
    if (!underWay->insert(trace.mark).second) {
        Watcher::Dispatch(WebManager::Says, 3, "还在进行，请稍等");
        return failed(Json());
    }
    const Sent order{request, trace, done, failed};
    auto begin = [=] {
        const auto before = doubts->extract(order.trace.mark);
        before ? AskAgain(order, before.mapped()) : AskInTurn(order);
    };
    if (!trace.startSum)
        return begin();
    turns->push_back(begin);
    if (turns->size() == 1)
        begin();
}

void Order::Send(const std::string& path, const SharedCall::Form& form, const Trace& trace,
                 const Callback<Json>& done, const Callback<Json>& failed, Asking how) {
    auto request = [=](const Callback<Json>& granted, const Callback<Json>& refused) {
        SharedCall::Ask(path, form, granted, refused, how | Asking::Unseen);
    };
    Send(request, trace, done, failed);
}

void Order::SendForNew(const std::string& path, const SharedCall::Form& form,
                       const std::string& mark, const Listed& where, const Callback<Json>& done,
                       const Callback<Json>& failed) {
    auto before = std::make_shared<std::set<std::string>>();
    auto request = [=](const Callback<Json>& granted, const Callback<Json>& refused) {
        auto ask = [=](const Json& reply) {
            for (const Json& row : SharedCall::Find(reply, where.rows).Items())
                before->insert(row[where.id].AsText());
            SharedCall::Ask(path, form, granted, refused, Asking::Unseen);
        };
        SharedCall::Ask(where.path, where.form, Callback<Json>(ask),
                        Callback<Json>([=](const Json&) { refused(Json::Object()); }));
    };
    auto isNew = [=](const Json& row) {
        auto isLike = [&](const auto& field) { return row[field.first].AsText() == field.second; };
        return !before->contains(row[where.id].AsText()) && std::ranges::all_of(where.like, isLike);
    };
    Send(request, In(mark, where.path, where.form, where.rows, isNew), done, failed);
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

Trace Order::In(const std::string& mark, const std::string& path, const SharedCall::Form& form,
                const std::function<Json(const Json&)>& find) {
    auto look = [=](const Callback<Json>& found) {
        SharedCall::Ask(path, form, Callback<Json>([=](const Json& reply) { found(find(reply)); }),
                        Callback<Json>([=](const Json&) { found(Json()); }), Asking::Quiet);
    };
    return {mark, look};
}

Trace Order::In(const std::string& mark, const std::string& path, const SharedCall::Form& form,
                const std::string& rows, const std::function<bool(const Json&)>& isIt) {
    return In(mark, path, form, [=](const Json& reply) {
        for (const Json& row : SharedCall::Find(reply, rows).Items())
            if (isIt(row))
                return row;
        return Json::Object();
    });
}
