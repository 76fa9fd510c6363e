/*
 * Shows what is being waited for, with a countdown. ShowWait chooses the tip and remembers it
 * along with the speaker's seat, and UpdateWaitTime then writes the seconds into the matching
 * label, so it has to come second. Closing is ShowWait with def, which hides both parts.
 */
#include "games/spacewolf/meeting/SKWaitPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/ui/Label.h"
#include "games/spacewolf/SKUser.h"
#include "games/spacewolf/SKmessages.h"

DESCRIBE(SKWaitPlane, Behaviour, FIELDS(waitTimeObj, talkplane, waitTime, talkdes))

using enum SKTIPSHOWTYPE;

void SKWaitPlane::Created() {
    Hearing hears(this);
    hears(SKmessages::SKshowwaittime, &SKWaitPlane::ShowWait);
    hears(SKmessages::SKupdatewaittime, &SKWaitPlane::UpdateWaitTime);
    hears(SKmessages::SKclosewaittime, &SKWaitPlane::CloseWaitTime);
}

void SKWaitPlane::ShowWait(SKTIPSHOWTYPE what, const Shared<SKUser>& user) {
    curshowtip = what;
    sit = user ? user->Sit : 0;
    talkplane->SetActive(what == TALK);
    waitTimeObj->SetActive(what == VOTE);
}

void SKWaitPlane::UpdateWaitTime(int seconds) {
    const std::string left =
        Format("... <color=#00ffffff>{0}</color>{1}", seconds, Translated("秒"));
    // Seconds that arrive after closing match neither case and are dropped. For seat 3 with 12
    // seconds left, the untranslated talk text reads "[3号]发言中... 12秒".
    if (curshowtip == VOTE)
        waitTime->SetText(Translated("投票中") + left);
    else if (curshowtip == TALK)
        talkdes->SetText(Translated("{0}发言中", {Translated("[{0}号]", {ToText(sit)})}) + left);
}
