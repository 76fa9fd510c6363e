/*
 * Connects the game server's messages with the running game. One table pairs each opcode with a
 * short handler that calls DMMGameMain, and Listen switches the whole table on or off together
 * with the local event for people who leave the room. In the other direction, DMMSend wraps a
 * message with its opcode and hands it to the network. Nothing about the game is stored here; it
 * goes into the game object and its model.
 */
#include "games/hiding/DMMSocketMain.h"

#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "games/module/MoxMessages.h"
#include "net/http/ErrorCallback.h"
#include "net/socket/Networker.h"
#include "proto/result.pb.h"
#include "server/NetworkController.h"

namespace DMMGame {

DESCRIBE(DMMSocketMain, ManagerBase)

using Network::Opcode;

// Static, so a sender needs no instance of this class.
void DMMSocketMain::DMMSend(Opcode id, const Protos::Message& message) {
    NetworkController::GetInstance()->m_networker()->Send({id, message});
}

// Spares each row of the table from naming the game's class. The handler is a plain function
// pointer, so its lambda can't capture anything and must work with the game and message it is
// given.
template <class M>
static auto Game(Opcode id, void (*hear)(DMMGameMain& game, const M& message)) {
    return Hears<DMMGameMain, M>(id, hear);
}

static const MoxMessages& Messages() {
    // Built at the first use and kept, so switching off works on the same entries as switching on.
    // Defenders are the hiders and attackers the seekers: their start messages end in Active(true)
    // and Active(false).
    static const MoxMessages messages = {
        Game<Protos::DMMPrepareResponse>(Opcode::DMMPrepareResponse,
                                         [](auto& game, auto& response) { game.OnSeat(response); }),
        Game<Protos::DMMPreparePush>(
            Opcode::DMMPreparePush,
            [](auto& game, auto& push) { game.SetUser(push.UserId, push.Sit, push.Ready); }),
        Game<Protos::DMMFullPush>(Opcode::DMMFullPush,
                                  [](auto& game, auto&) { game.BeginGame(Begun::AsTold()); }),
        Game<Protos::DMMGameStartPush>(Opcode::DMMGameStartPush,
                                       [](auto& game, auto& push) {
                                           // The sides are put into the model before the user's
                                           // identity is announced, so whatever reads the model
                                           // from then on finds them.
                                           game.gamemodel->SetSides(push);
                                           game.GmmeGetIdentity(int(push.Identity));
                                       }),
        Game<Protos::DMMDefenderStartPush>(Opcode::DMMDefenderStartPush,
                                           [](auto& game, auto&) { game.Active(true); }),
        Game<Protos::DMMAttackerStartPush>(Opcode::DMMAttackerStartPush,
                                           [](auto& game, auto&) { game.Active(false); }),
        Game<Protos::DMMHideResponse>(Opcode::DMMHideResponse,
                                      [](auto& game, auto& response) {
                                          // This answers the user's own request, so only here can
                                          // a refusal come, and its result is read only then.
                                          // Other people's changes arrive as DMMHidePush.
                                          if (MoxMessages::IsGranted(response))
                                              game.PlayerShapeShiftResult();
                                          else
                                              ErrorCallback::Error(*response.Result);
                                      }),
        Game<Protos::DMMHidePush>(Opcode::DMMHidePush,
                                  [](auto& game, auto& push) { game.AIHideResult(push.UserId); }),
        Game<Protos::DMMAtkResponse>(Opcode::DMMAtkResponse,
                                     [](auto& game, auto& response) { game.OnStrike(response); }),
        Game<Protos::DMMAtkPush>(Opcode::DMMAtkPush,
                                 [](auto& game, auto& push) {
                                     // A strike is reported even when it misses. The defender is
                                     // looked at only after a hit, and the attacker is then passed
                                     // on as the one who found them.
                                     game.Struck(push.Attacker);
                                     if (push.Hit)
                                         game.Found(push.Defender, push.Attacker);
                                 }),
        Game<Protos::DMMGameFinishPush>(Opcode::DMMGameFinishPush,
                                        [](auto& game, auto& push) { game.GameOver(push); }),
    };
    return messages;
}

void DMMSocketMain::Listen(bool on) {
    Messages().Listen(on);
    Hearing(this, on)(MessageTypes::RoomLeave, &DMMSocketMain::OnPlayerLeave);
}

void DMMSocketMain::OnPlayerLeave(const std::string& userId) {
    // Leaving takes the same path as a prepare message that says not ready. The event belongs to
    // the room, so it may come while no game exists.
    if (auto game = DMMGameMain::Instance())
        game->SetUser(userId, 0, false);
}

} // namespace DMMGame
