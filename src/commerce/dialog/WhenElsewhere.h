// WhenElsewhere: closes a page that lies over where the user is as soon as they are called away, put out, or somewhere else.
// A room for sale that they only look at leads back to it.
//
//   WhenElsewhere(this, {this, &WishListController::Leave});
#pragma once

void WhenElsewhere(Object* page, const Callback<>& leave);
