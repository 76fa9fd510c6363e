// Goods: what the shop sells, for how much, and what people have of it. goods.yaml and furniture.yaml say what there is.
#pragma once

#include <string>
#include <vector>

class Account;
class Room;

struct Goods {
    enum Kind { Cloth = 1, Thing, Scene, Face };

    std::string id, name, chinese, icon, about, maker;
    Kind kind = Cloth;
    int tab = 0; // in its kind, from 1
    std::string tabName;
    int coins = 0, diamonds = 0;         // the full price
    int coinsOnce = 0, diamondsOnce = 0; // what it cost before
    int gender = 0;                      // 0: for both
    int slot = 0;                        // of garments, a ClothType
    int level = 0;                       // how rare it is
    int vip = 0;                         // percent off
    int stock = 0, hours = 0;            // 0: without an end
    bool isForAdvert = false, isSeveral = false, isGiven = false, isShown = true;
    std::vector<std::string> with, banner; // goods, pictures
    std::string model, modelId, sceneId;
    std::string mapping, painterId; // of garments that somebody painted: the picture on the model
    int bagType = 0; // where it lies in the bag, as replies/bag/bagTab.json has it; 0: it doesn't

    struct Price {
        long long coins = 0, diamonds = 0;
    };
    Price PriceFor(const Account& user) const;
    bool Fits(const Account& user) const; // the body that they have
    int Left() const;                     // of a limited number; -1: of any
    int Sold() const;
    int SoldUntil() const;       // Unix seconds, 0: always
    std::string MakerId() const; // "" for the shop's own

    static const std::vector<Goods>& All();
    static const Goods* Find(const std::string& id); // also what only the editors' catalogue has
};

// Made of these; see answers/Clothes.cpp.
std::vector<Goods> PaintedGarments(const std::vector<Goods>& shop);
std::vector<Goods> FurnitureForSale();                    // see answers/Furniture.cpp
const Goods* ModelAsGoods(const std::string& id);         // that somebody built and sells, or none
Shared<Room> RoomOf(const Goods& goods);                  // where one can look at a scene
std::string CopyScene(Account& user, const Goods& goods); // its id; see answers/SceneGoods.cpp

// Two things that are cheaper together, for a while; see answers/Offers.cpp.
using GoodsLines = std::vector<std::pair<const Goods*, int>>; // and how many
bool IsOffer(const GoodsLines& lines);
Goods::Price PriceOfOffer();
Json AboutOffer();

bool IsGuideGift(const GoodsLines& lines,
                 const Account& user); // free on the first day; see answers/Guides.cpp

// A refusal, or null when `user` can have so many, but for the money.
Json WhyNotBuy(const Goods* goods, int number, const Account& user);
// Into the hands of `user`; of a scene the reply gets the id of the copy. See answers/Buying.cpp.
void HandOver(Account& user, const Goods& goods, int number, Json& reply);

// See answers/Wishes.cpp.
void WishForSomething(Account& person, int number);
void StopWishing(Account& user, const std::string& goodsId);

// Who has what, wherever it came from.
int CountOwned(const Account& user, const std::string& goodsId);
void KeepWorn(Account& user); // what they have on is theirs, also once it is taken off
void Own(Account& user, const Goods& goods, int number);
bool HasVip(const Account& user);

// As the API tells `user` of it; see GoodsTold.cpp.
Json AboutGoods(const Goods& goods, const Account& user);
Json AboutRack(const Goods& goods, const Account& user); // as what hangs on racks
// What somebody got, for the pop-up that shows it.
Json RewardOf(const GoodsLines& goods);
