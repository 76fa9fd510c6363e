/*
 * Turns server messages into calls on the current DANGameMain or events on HEventMain, and sends
 * what this client reports. Messages() holds one table of opcodes and handlers, and Listen
 * switches it on or off as a whole. Handlers wrapped in Stage go through the match's WhenItStands;
 * those wrapped in Match run as the message comes. No match state is kept here.
 */
#include "games/stage/DANSocketMain.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "games/module/MoxMessages.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "net/socket/MessageInfo.h"
#include "net/socket/Networker.h"
#include "proto/result.pb.h"
#include "server/NetworkController.h"

namespace DANGame {

DESCRIBE(DANSocketMain, ManagerBase)

using Mox_HL::EventType, Mox_HL::HEventMain, Network::Opcode;

// -- What this client says ---------------------------------------------------------------------------------------------

void DANSocketMain::DMMSend(Opcode id, const Protos::Message& message) {
    NetworkController::GetInstance()->m_networker()->Send({id, message});
}

void DANSocketMain::RequestCellOccupy(int cellid, int teamid, int type) {
    Protos::EStageCellOccupyNotify notify;
    // The message counts in unsigned numbers, so a negative id would wrap: -1 goes out as
    // 4294967295.
    notify.CellId = std::uint32_t(cellid);
    notify.TeamId = std::uint32_t(teamid);
    notify.Type = std::uint32_t(type);
    DMMSend(Opcode::EStageCellOccupyNotify, notify);
    // The same event, with the same three ints, as OnCell sends for a push. Listeners must
    // therefore bear to hear of one cell twice.
    HEventMain::Send(EventType::CellOccupy, cellid, teamid, type);
}

// -- What the server says ----------------------------------------------------------------------------------------------

template <class M>
static auto Match(Opcode id, void (*hear)(DANGameMain& match, const M& message)) {
    // The table names M itself, so a lambda can turn into this plain function pointer. That works
    // only for lambdas that capture nothing.
    return Hears<DANGameMain, M>(id, hear);
}

// What happens in the stage.
template <class M>
static auto Stage(Opcode id, void (*hear)(DANGameMain& match, const M& message)) {
    auto [key, tell] = Match<M>(id, hear);
    // The key stays the one that Match gave; only the handler is wrapped. Without a match the
    // message is dropped. `body` is copied into the inner function, which may then outlast this
    // call.
    return MoxMessages::Message(key, [tell](const Any& body) {
        if (auto match = DANGameMain::Instance())
            match->WhenItStands([=] { tell(body); });
    });
}

static void OnOut(DANGameMain& match, const Protos::EStageOutResponse& response) {
    // The match hears of a refusal, too, and its answer decides whether the user is out.
    if (!match.OnOutAnswer(MoxMessages::IsGranted(response)))
        return;
    match.StageOut();
    // Comes after StageOut, so that listeners find the match already told.
    HEventMain::Send(EventType::MTR_EStageOutResponse, response);
}
static void OnOthersOut(DANGameMain& match, const Protos::EStageOutPush& push) {
    match.StageOutPush(push);
    HEventMain::Send(EventType::MTR_EStageOutPush, push);
}
static void OnCell(DANGameMain&, const Protos::EStageCellOccupyPush& push) {
    HEventMain::Send(EventType::CellOccupy, int(push.CellId), int(push.TeamId), int(push.Type));
}
static void OnFinish(DANGameMain& match, const Protos::EGameFinishPush& push) {
    // Keyed by user id; if a user is listed twice, the later entry stays. An empty list still ends
    // the game, with no scores.
    HDictionary<std::string, Shared<DanEScore>> scores;
    for (const auto& one : push.EggScore) {
        auto score = Create<DanEScore>();
        score->Rank = one.Rank;
        score->Score = one.Score;
        score->UserID = one.UserID;
        scores.AddOrReplace(one.UserID, score);
    }
    match.GameOver(scores);
}

// Built at the first call and kept, so that switching off meets the same entries as switching on.
// Handlers are handed the match with each message and hold none themselves.
static const MoxMessages& Messages() {
    static const MoxMessages messages = {
        Match<Protos::EPrepareResponse>(
            Opcode::EPrepareResponse, [](auto& match, auto& response) { match.OnSeat(response); }),
        Match<Protos::EPreparePush>(
            Opcode::EPreparePush,
            [](auto& match, auto& push) { match.SetUser(push.UserId, push.Sit, push.Ready); }),
        Match<Protos::ERoomLoadPush>(
            Opcode::ERoomLoadPush,
            [](auto& match, auto& push) { match.TryLoadStage(push.StageIndex); }),
        Match<Protos::EGameStartPush>(Opcode::EGameStartPush,
                                      [](auto& match, auto&) { match.BeginGame(); }),
        Match<Protos::EStageStartPush>(Opcode::EStageStartPush,
                                       [](auto& match, auto& push) { match.StageStart(push); }),
        Stage<Protos::EStageCellOccupyPush>(Opcode::EStageCellOccupyPush, &OnCell),
        Stage<Protos::EStageCellDropPush>(
            Opcode::EStageCellDropPush,
            [](auto&, auto& push) { HEventMain::Send(EventType::EStageCellDropPush, push); }),
        Match<Protos::EStageCrossResponse>(Opcode::EStageCrossResponse,
                                           [](auto& match, auto& response) {
                                               // A refused crossing ends here: unlike a refused way
                                               // out, it isn't passed to the match.
                                               if (MoxMessages::IsGranted(response,
                                                                          response.CrossIndex))
                                                   match.StageCross();
                                           }),
        Match<Protos::EStageCrossPush>(
            Opcode::EStageCrossPush,
            [](auto& match, auto& push) {
                // Not a Stage entry, because `then` must be taken when the push arrives and not
                // when the stage stands. The id is copied, as the push may be gone by then.
                match.WhenItStands([&match, id = std::string(push.UserID), then = Begun::AsTold()] {
                    match.AiStageCross(id, then);
                });
            }),
        Match<Protos::EStageOutResponse>(Opcode::EStageOutResponse, &OnOut),
        Stage<Protos::EStageOutPush>(Opcode::EStageOutPush, &OnOthersOut),
        Match<Protos::EStageFinishPush>(Opcode::EStageFinishPush,
                                        [](auto& match, auto& push) { match.StageOver(push); }),
        Match<Protos::EGameFinishPush>(Opcode::EGameFinishPush, &OnFinish),
        Stage<Protos::EStageNpcLookBackPush>(Opcode::EStageNpcLookBackPush,
                                             [](auto&, auto& push) {
                                                 HEventMain::Send(
                                                     EventType::MTR_EStageNpcLookBackPush, push);
                                             }),
    };
    return messages;
}

void DANSocketMain::Listen(bool on) {
    Messages().Listen(on);
    // Leaving the room is an event within the client and has no opcode, so it is switched beside
    // the table.
    Hearing(this, on)(MessageTypes::RoomLeave, &DANSocketMain::OnPlayerLeave);
}

void DANSocketMain::OnPlayerLeave(const std::string& userId) {
    // Seat 0 and not ready, by the same call that EPreparePush uses for a change of seat.
    if (auto match = DANGameMain::Instance())
        match->SetUser(userId, 0, false);
}

} // namespace DANGame
