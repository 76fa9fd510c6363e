/*
 * Writes an area's price as a shortened or formatted amount into its label.
 */
#include "home/page/AreaStarBar.h"

#include "config/account/MainAccountData.h"
#include "engine/ui/Label.h"

DESCRIBE(AreaStarBar, FollowBar, FIELDS(numtext))

void AreaStarBar::SetStar(int num) { numtext->SetText(MainAccountData::MoneyNumShow(num)); }
