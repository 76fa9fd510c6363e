#include "net/http/Order.h"

#include "core/events/Watcher.h"
#include "engine/scene/Tween.h"

#include <map>
#include <optional>

using Order::Trace;

namespace {

// One order, until it is known what became of it. The callbacks here are nobody's: the answer counts wherever the user is.
struct Sent {
    Order::Request request;
    Trace trace;
    Callback<Json> done, failed;
};
} // namespace

// By mark: how to look for what nobody knows of, and none for what is under way.
static PerWorld<std::map<std::string, std::optional<Trace>>> open;

static void End(const Sent& order, const Callback<Json>& then, const Json& reply) {
    open->erase(order.trace.mark);
    then(reply);
}

static void Look(const Sent& order, const std::function<void()>& isNotThere) {
    order.trace.look(Callback<Json>([=](const Json& found) {
        if (found.Size() > 0)
            return End(order, order.done, found);
        if (!found.IsNull())
            return isNotThere();
        (*open)[order.trace.mark] = order.trace;
        Watcher::Dispatch(WebManager::Says, 3, "没有收到回应,请先查看是否已成功");
        order.failed(Json());
    }));
}

static void Ask(const Sent& order) {
    constexpr float pause = 1; // it may still be at work
    auto refused = [=](const Json& refusal) {
        if (!refusal.IsNull())
            return End(order, order.failed, refusal);
        auto look = [=] { Look(order, [=] { End(order, order.failed, Json::Object()); }); };
        engine::CallLater(WebManager::GetInstance(), pause, look);
    };
    order.request(Callback<Json>([=](const Json& reply) { End(order, order.done, reply); }),
                  Callback<Json>(refused));
}

void Order::Send(const Request& request, const Trace& trace, const Callback<Json>& done,
                 const Callback<Json>& failed) {
    const bool isNew = !open->contains(trace.mark);
    const auto before = std::exchange((*open)[trace.mark], std::nullopt);
    if (isNew)
        return Ask({request, trace, done, failed});
    if (!before)
        return failed(Json());
    const Sent again{request, *before, done, failed};
    Look(again, [again] { Ask(again); });
}

void Order::Send(const std::string& path, const SharedCall::Form& form, const Trace& trace,
                 const Callback<Json>& done, const Callback<Json>& failed, Asking how) {
    auto request = [=](const Callback<Json>& granted, const Callback<Json>& refused) {
        SharedCall::Ask(path, form, granted, refused, how | Asking::Unseen);
    };
    Send(request, trace, done, failed);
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
