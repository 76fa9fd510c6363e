// UIBagProxy: how many things of a kind the user has, for those who use one without opening the bag.
//
//   UIBagProxy::BagInfo(BagKind::Loudspeaker, "", {this, &Chat::ShowLoudspeakers});
#pragma once

#include "net/http/Pages.h"

class BagList;

class UIBagProxy {
public:
    // `bagType` is a `BagKind`. What is known is told at once, and what the server says once more: the user may have got
    // some, or used them up on another phone.
    static void BagInfo(int bagType, const std::string& id,
                        const Callback<Shared<BagList>>& callback);
    static int GetBagTypeCount(int bagType); // -1: nobody has asked yet
    static Pages::List ThingsOf(int bagType);
    // One was used: tells everybody, then calls back.
    static void ConsumeBagObject(int bagType, const Callback<Shared<BagList>>& callback = {});
    // The server has said so to who wanted to use one.
    static void NoneLeft(int bagType, const Callback<Shared<BagList>>& callback);
    // Whether it worked, then the id in the bag and the item's; "" when it didn't, which the user reads.
    static void MakingFood(const std::string& cookbook_id,
                           const Callback<bool, std::string, std::string>& callback);
};
