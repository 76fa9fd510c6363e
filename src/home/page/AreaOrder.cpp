#include "home/page/AreaOrder.h"

#include "commerce/payment/Purse.h"
#include "net/http/Order.h"

void AreaOrder::Send(const Area& area, const std::string& sceneId, const std::string& turn,
                     const Callback<>& opened, const Callback<>& isElsewhere,
                     const Callback<Json>& refused) {
    auto find = [area](const Json& reply) {
        auto all = engine::FromJson<Mox_SceneHome::family_area>(reply["family_area"]);
        return all && all->IsUnlock(area->Id()) ? reply : Json::Object();
    };
    auto trace = Order::In("area " + area->area_id, PROTOCOLS::familyAreaList, {}, find);
    auto failed = [=](const Json& refusal) {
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
