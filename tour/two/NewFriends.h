// NewFriends: what the walks of a whole day share: how Juno and Milo meet in the hub, and whether both are shown the same.
#pragma once

#include "tour/Two.h"

namespace NewFriends {

const std::string Person =
    "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List/Viewport/Content/Page/";

void Meet(Tour& tour, Two& two); // they follow each other, write, and say something about a post
void OpenPage(Tour& tour, Two& two); // the other one's, from the inbox
void Compare(Two& two, const std::string& what, const std::function<std::string()>& shows);
void CompareAll(Tour& tour, Two& two); // of that
bool CanTap(const std::string& path);

} // namespace NewFriends
