// Packs: what there is for real money, as replies/payment/paymentList.json has it.
#pragma once

#include "localserver/Goods.h"

constexpr const char* FirstPack = "first"; // for who never paid, with presents
GoodsLines FirstPresents();

Json FindPack(const std::string& id); // null: there's no such one
bool IsForAdvert(const Json& pack);   // had by watching one
bool HasPaid(const Account& user);    // real money, ever
