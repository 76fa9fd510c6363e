/*
 * Fetches the types of shop goods and their pages from the server and turns both into the kinds
 * and entries that KindsListUI works with. A failed request is reported as none, which is
 * different from an empty page: that one ends the list.
 */
#include "editor/components/libraries/GoodsListUI.h"

#include "commerce/shop/ShopRecords.h"
#include "net/http/SharedCall.h"

DESCRIBE(GoodsListUI, LibraryPanel)

void GoodsListUI::Enter(const std::string& goodsType, const Callback<Entry>& callback) {
    // May come before the types have arrived: with no kinds yet, ShowKinds only notes the type,
    // and TakeKinds applies it later.
    ShowKinds(goodsType);
    Enter(callback);
}

void GoodsListUI::LoadKinds(const Callback<std::optional<Kinds>>& done) {
    auto take = [done](const List<Shared<ShopGoodsTabType>>& types) {
        Kinds kinds;
        for (const auto& type : types)
            kinds.push_back({.id = type->goods_type_id, .name = type->goods_type_name});
        done(kinds);
    };
    SharedCall::Ask(
        PROTOCOLS::shopGoodsTabTypes, {},
        SharedCall::Read("tab_type", Callback<List<Shared<ShopGoodsTabType>>>(take)),
        [done](const Json&) { done({}); }, Asking::Quiet);
}

void GoodsListUI::LoadPage(const std::string& kind, int page,
                           const Callback<std::optional<Page>>& done) {
    auto take = [done](const Shared<GoodsPage>& goods) {
        Page entries;
        for (const auto& one : goods->list) {
            auto entry = Create<AnimatorEditor::PersonList>();
            entry->info = one->goods_name;
            entry->pathUrl = one->goods_icon;
            // The list shows the name and the icon; the id goes along so that whoever hears of the
            // choice can tell which goods it was.
            entry->guid = one->goods_id;
            entries.push_back(entry);
        }
        done(entries);
    };
    SharedCall::Ask(
        PROTOCOLS::shopGoodsList, {{"type_id", kind}, {"page", page}},
        SharedCall::Read("goods_list", Callback<Shared<GoodsPage>>(take)),
        [done](const Json&) { done({}); }, Asking::Quiet);
}
