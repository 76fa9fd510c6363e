// PaymentStruct: what one can buy for money, and the user's VIP time, as the server has it.
#pragma once

#include "proto/records/RewardData.h"

class PaymentStruct final : public Record {
    DESCRIBED(PaymentStruct)

    // A pack of coins or diamonds, or some VIP time.
    class MoneyTable final : public Record {
        DESCRIBED(MoneyTable)

        Text charge_source; // "2": for watching an advertisement, otherwise for money
        int charge_next_time = 0, charge_num_left = 0; // advertisements that are left today
        Text charge_id;
        Text charge_type; // "1" diamonds, "2" coins
        Text charge_name; // its price, as the user reads it
        Text charge_icon, charge_desc;
        Text charge_jb, charge_zs;
        Text charge_name_origin; // its price without the discount

        bool IsForAdvert() const { return charge_source == "2"; }
        bool IsDiamonds() const { return charge_type == "1"; }
        bool IsCoins() const { return charge_type == "2"; }
    };

    class PaymentVIP final : public Record {
        DESCRIBED(PaymentVIP)

        int vip_level = 0, vip_etime = 0, vip_growth = 0; // as in MainAccountData
        int discount_time = 0;                            // seconds that it lasts; 0: there is none
        List<Shared<MoneyTable>> charge_list;

        int DiscountLeft() const;    // seconds, by now
        bool IsDiscountOver() const; // the server has other prices

    private:
        double came_ = Clock::SinceStart();
    };

    List<Shared<MoneyTable>> payment_list;
    Shared<MoneyTable> payment_advert; // of the page with free coins
    int recommendPostCount = 0;        // pairs of pictures to choose between
    Shared<PaymentVIP> payment_vip;
};

// An order that was paid.
class PaymentOrderInfo final : public Record {
    DESCRIBED(PaymentOrderInfo)

    Text cpOrderId, pOrderId;
    int status = 0, charge_first = 0;
    int ajb = 0, azs = 0; // coins and diamonds that came with it
    Shared<RewardData> reward;
};
