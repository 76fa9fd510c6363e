// CloseForRooms: closes a page about people when its user goes to a room.
//
//   CloseForRooms(*this, {this, &AddFriendControl::Close});
#pragma once

#include "ui/mvc/BaseController.h"

void CloseForRooms(brask::uikit::BaseController& controller, const Callback<>& close);
