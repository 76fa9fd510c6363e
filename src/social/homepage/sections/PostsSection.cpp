/*
 * Shows the posts of the user whose page the enclosing UIFriendsHomePage_ShowList is on.
 */
#include "social/homepage/sections/PostsSection.h"

#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"

DESCRIBE(PostsSection, DongTaiUi)

void PostsSection::Created() {
    DongTaiUi::Created();
    PageClick(DongTaiType::other, ThisNode().GetAbove<UIFriendsHomePage_ShowList>()->UserId());
}
