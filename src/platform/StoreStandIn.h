// StoreStandIn: the phone's own store, on a desktop. It asks what is to become of an order, unless the setting
// "store_answer" says so, and tells the server of those that were paid until it has heard, as the publisher's does.
#pragma once

namespace tolvasdk {

// PaidLate: the server hears of it only some time after the client. Lost: the client never does.
ENUM(StoreAnswer, Paid, PaidLate, Lost, Cancelled, Failed)

namespace StoreStandIn {
void Pay(const std::vector<Json>& arguments); // those of TolvaSdkNative::pay
void TellAgain();                             // what the last run couldn't
} // namespace StoreStandIn

} // namespace tolvasdk
