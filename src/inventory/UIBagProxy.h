// UIBagProxy: how many things of a kind the user has, for those who use one without opening the bag.
//
//   UIBagProxy::BagInfo(UIBagProxy::Loudspeakers, "", {this, &Chat::ShowLoudspeakers});
#pragma once

class BagList;

class UIBagProxy {
public:
    static constexpr const char* Loudspeakers = "28"; // a kind, as in BagList

    // `bagType` as in BagList. What is known is told at once, and what the server says once more: the user may have got
    // some, or used them up on another phone.
    static void BagInfo(const std::string& bagType, const std::string& id,
                        const Callback<Shared<BagList>>& callback);
    static int GetBagTypeCount(const std::string& bagType); // -1: nobody has asked yet
    // One was used: tells everybody, then calls back.
    static void ConsumeBagObject(const std::string& bagType,
                                 const Callback<Shared<BagList>>& callback = {});
    // The server has said so to who wanted to use one.
    static void NoneLeft(const std::string& bagType, const Callback<Shared<BagList>>& callback);
};
