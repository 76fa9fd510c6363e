/*
 * Lists the fields of the payment records and works out how long a discount still runs, counted
 * from when its record was made.
 */
#include "commerce/payment/PaymentStruct.h"

using MoneyTable = PaymentStruct::MoneyTable;
using PaymentVIP = PaymentStruct::PaymentVIP;

DESCRIBE(MoneyTable, Record,
         FIELDS(charge_source, charge_next_time, charge_num_left, charge_id, charge_type,
                charge_name, charge_icon, charge_desc, charge_jb, charge_zs, charge_name_origin))
DESCRIBE(PaymentVIP, Record, FIELDS(vip_level, vip_etime, vip_growth, discount_time, charge_list))
DESCRIBE(PaymentStruct, Record,
         FIELDS(payment_list, payment_advert, recommendPostCount, payment_vip))
DESCRIBE(PaymentOrderInfo, Record,
         FIELDS(cpOrderId, pOrderId, status, charge_first, ajb, azs, reward))

int PaymentVIP::DiscountLeft() const { return int(came_ + discount_time - Clock::SinceStart()); }
// A discount_time of 0 is never over; the last part of a second is cut to 0.
bool PaymentVIP::IsDiscountOver() const { return discount_time > 0 && DiscountLeft() <= 0; }
