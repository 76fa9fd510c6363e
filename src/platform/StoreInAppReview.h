// StoreInAppReview: the page of the phone's own store on which one rates the app. A desktop has none, and it always goes well
// there.
//
//   StoreInAppReview::GetInstance()->Ask({this, &CommentControl::OnReviewed});
#pragma once

#include "core/Singleton.h"

class StoreInAppReview final : public Singleton<StoreInAppReview> {
    DESCRIBED(StoreInAppReview)

    // `done` hears whether it came up and was left again. What the user did there, the store keeps to itself. No
    // second one comes while it is up.
    void Ask(const Callback<bool>& done);
    void OnReviewed(const std::string& error); // the phone's; "" for none

private:
    bool isUp_ = false;
    Callback<bool> done_;
};
