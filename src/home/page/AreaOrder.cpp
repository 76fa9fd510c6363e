/*
 * Buys an area and, when the server refuses, finds out whether it is open already. Both functions
 * use the same trace, which reads the list of areas and gives an empty object unless this one is
 * unlocked.
 */
#include "home/page/AreaOrder.h"

#include "commerce/payment/Purse.h"
#include "net/http/Order.h"

static Order::Trace TraceOf(const AreaOrder::Area& area) {
    auto find = [area](const Json& reply) {
        auto all = engine::FromJson<Mox_SceneHome::family_area>(reply["family_area"]);
        return all && all->IsUnlock(area->Id()) ? reply : Json::Object();
    };
    return Order::In("area " + area->area_id, PROTOCOLS::familyAreaList, {}, find);
}

void AreaOrder::FindWhetherOpen(const Area& area, const Callback<>& open) {
    TraceOf(area).look(Callback<Json>([open](const Json& found) {
        if (found.Size() > 0)
            open();
    }));
}

void AreaOrder::Send(const Area& area, const std::string& sceneId, const std::string& turn,
                     const Callback<>& opened, const Callback<>& isElsewhere,
                     const Callback<Json>& refused) {
    const auto trace = TraceOf(area);
    auto failed = [=](const Json& refusal) {
        // An empty refusal has no reason in it and is passed on as it is. Any other refreshes the
        // purse and looks at the areas first: if this one is theirs by now, isElsewhere runs
        // instead of refused.
        if (refusal.Size() == 0)
            return refused(refusal);
        Purse::Refresh();
        trace.look(Callback<Json>(
            [=](const Json& found) { found.Size() > 0 ? isElsewhere() : refused(refusal); }));
    };
    Order::Send(PROTOCOLS::familyAreaOpen,
                {{"area_id", area->area_id}, {"scene_id", sceneId}, {"scene_rotate", turn}},
                Purse::Paid(trace, {0, engine::ToInt(area->area_zs)}),
                Callback<Json>([opened](const Json&) { opened(); }), Callback<Json>(failed));
}
