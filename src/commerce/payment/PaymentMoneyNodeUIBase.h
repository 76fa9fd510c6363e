// PaymentMoneyNodeUIBase: one of the purse's own pages, such as the one that sells VIP time. PayMoneyMono opens it.
#pragma once

class PaymentMoneyNodeUIBase : public Behaviour {
    DESCRIBED(PaymentMoneyNodeUIBase)

    virtual void Open(const Json& data); // again, too, while it is open
    virtual void Close();
};
