// BuyOne: buys one of the goods at once, from the page or window that shows it, and offers to wear it. Who lacks the money
// is led to more. `closed` runs when the user has seen what they got.
#pragma once

class GoodBase;

void BuyOne(const GoodBase& goods, const Callback<>& closed = {});
