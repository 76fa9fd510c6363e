// BuyQuestion: what CommonBuyController asks about, and who hears what came of it.
#pragma once

#include "commerce/shop/GoodBase.h"
#include "commerce/shop/GoodsSaveData.h"

class BuyQuestion final : public Record {
    DESCRIBED(BuyQuestion)
    using Lines = List<Shared<GoodsSaveData>>;

    // From a list of GoodsSaveData or of ids; none from anything else, or from an empty one.
    static Shared<BuyQuestion> About(const Any& goods);

    Lines lines;
    bool isWorn = false; // by the user, who lacks them

    Callback<Lines> bought; // with what of it wasn't the user's yet
    Callback<Json> refused; // with the reply, null when there was none; the question stays open
    Callback<> left;        // unbought

    // -- As the server has them now ------------------------------------------------------------------------------
    // What is to be paid for; the rest comes along. False: some of it can't be had, and the user has read why.
    bool Take(const List<Shared<GoodBase>>& goods);
    List<Shared<GoodBase>> goods;
    int coins = 0, diamonds = 0;
    bool isPriced = false; // before that nobody can say yes
    // Some of it is the user's, or can't be had: whoever asked should look anew.
    bool isOutdated = false;
};
