// PayMoneyProxy: what the purse asks the server for. Packs are paid for by a ChargeOrder.
// Not in use yet: PaymentFromExchange, VipInfoList.
#pragma once

#include "commerce/payment/PaymentStruct.h"
#include "platform/PlatformRecords.h"
#include "ui/mvc/BaseProxy.h"

enum class Asking;

class PayMoneyProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PayMoneyProxy)

    static inline PerWorld<Shared<PaymentStruct>> paymentStruct; // the last list; none at first
    static void GetPaymentList(const Callback<bool>& callback, Asking how); // whether it came

    // The free pack, for who has watched an advertisement. The list is asked for once more then, and the open purse
    // shows it.
    static void PaymentFromAdvert(const std::string& charge_id,
                                  const Callback<Shared<RewardData>>& callback,
                                  const Callback<Json>& refused = {}); // null: no answer came
    static void PaymentFromExchange(const std::string& charge_id);     // and shows what came

    static void TurnTableList(const Callback<Json>& callback);
    static void TurnTableLottery(const Callback<Json>& callback, const Callback<Json>& fail);
    static void RewardJbGameList(const Callback<Json>& callback, const Callback<Json>& refused);
    static void RewardJbAddtime(const std::string& game_id, int game_time,
                                const Callback<>& callback, const Callback<Json>& refused);
    static void RewardJbGame(const std::string& game_id, const Callback<int>& callback, // coins
                             const Callback<>& refused = {});
    static void GradePrefect(const Callback<Json>& callback); // pairs of pictures
    // The nicer one; `done` also when it didn't count.
    static void CirclePostComment(const std::string& post_id, const Callback<>& done);
    static void CommentCircleJb(); // for all of them; shows it
    static void VipInfoList(const Callback<Json>& callback);
    static void VipFetSign(const Callback<>& callback); // the present of the day; shows it

    // For ChargeOrder. `uid` and `message`: when it is for a friend.
    static void PaymoneyChargIDOrder(const std::string& chargeid, int charge_num,
                                     const Callback<Json>& success, const Callback<Json>& fail,
                                     const std::string& uid = "", const std::string& message = "");
    using Answer = Callback<Shared<tolvasdk::PayResult>>;
    static void PayFun(const Shared<tolvasdk::OrderInfo>& order, const Answer& success,
                       const Answer& cancel, const Answer& fail);
};
