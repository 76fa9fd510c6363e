/*
 * Hides the sheet at first, and on Invite closes it and shares a link to the user's own page.
 */
#include "social/SharePlane.h"

#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "social/ShareManager.h"

DESCRIBE(SharePlane, Behaviour, FIELDS(closeBtn), METHODS(Invite))

void SharePlane::FirstRun() {
    closeBtn->clicked.Add({this, &SharePlane::CloseClick});
    SetShow(false);
}

void SharePlane::Invite() {
    CloseClick();
    ShareManager::GetInstance()->ShareUser(OwnId());
}
