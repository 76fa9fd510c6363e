// CloseForRooms: closes a page about people when its user goes to a room, CloseInRooms once that one stands.
//
//   CloseForRooms(*this, {this, &AddFriendControl::Close});
//
// Some places lead back to the pages from which one came, so those stay. Their areas' Classes.cpp say so:
//
//   LeadsBack([] { return ShopController::IsVisiting(); });
#pragma once

#include "ui/mvc/BaseController.h"

void CloseForRooms(brask::uikit::BaseController& controller, const Callback<>& close);
void CloseInRooms(brask::uikit::BaseController& controller, const Callback<>& close);

using IsThere = bool (*)();
void LeadsBack(IsThere isThere);
