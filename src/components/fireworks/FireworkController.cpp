/*
 * Packs the state of the user's firework into one message and shares it as the user's own value,
 * under the key on which FireworkModel hears the others.
 */
#include "components/fireworks/FireworkController.h"

#include "proto/clients.pb.h"
#include "server/commands/Sharing.h"

DESCRIBE(FireworkController, brask::uikit::BaseController)

void FireworkController::FireworkSync(bool isFunOn, const std::string& itemId,
                                      const std::string& speft, bool isTurnShow) {
    Protos::FireworkSync firework;
    firework.Itemid = itemId;
    firework.Speft = speft;
    firework.IsTurnToShowFire = isTurnShow;
    firework.IsFunOn = isFunOn;
    Sharing::SetMine("FireworkCompontSyncChange", firework);
}
