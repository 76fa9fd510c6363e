/*
 * Turns a request for goods into a question and settles it against the goods as they are offered
 * now. About copies the wanted lines; Take then drops what is owned, adds up the two sums and sets
 * isPriced, without which CommonBuyController::Buy does nothing.
 */
#include "commerce/dialog/BuyQuestion.h"

#include "commerce/shop/ShopModel.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(BuyQuestion, Record)

Shared<BuyQuestion> BuyQuestion::About(const Any& goods) {
    auto question = Create<BuyQuestion>();
    for (const auto& line : GoodsSaveData::LinesOf(goods)) // copies: whoever asks may change theirs
        question->lines.push_back(engine::Clone(line));
    return question->lines.empty() ? nullptr : question;
}

// What the user owns by now isn't paid for.
bool BuyQuestion::Take(const List<Shared<GoodBase>>& all) {
    goods.clear();
    coins = diamonds = 0;
    Lines wanted;
    for (const auto& line : lines) {
        auto isIt = [&](const auto& one) { return one->goods_id == line->goods_id; };
        auto found = std::ranges::find_if(all, isIt);
        if (found == all.end())
            return Toast("有商品已经下架了"), false;
        const GoodBase& one = **found;
        if (ShopModel::Instance()->Owns(one)) {
            isOutdated = true;
            continue;
        }
        if (!one.IsForUser())
            return Toast("有商品适合另一种体型，你穿不了"), false;
        wanted.push_back(line);
        (one.IsJb() ? coins : diamonds) += one.Price() * line->goods_num;
        // Free goods keep their line and so are ordered, but they don't count as something to pay.
        // Two pieces at 30 add 60 to the sum and one entry here.
        if (one.Price() > 0)
            goods.push_back(*found);
    }
    // An early return above leaves the lines whole.
    lines = wanted;
    return isPriced = true;
}
