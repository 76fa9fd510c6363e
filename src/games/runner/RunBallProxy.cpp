/*
 * Turns each request of the music runner into one SharedCall::Ask with its protocol and named text
 * parameters, and takes from the reply the one part its caller wants. A run needs two of them in
 * order: the token that the start hands over has to be given back at the end. Nothing is kept here
 * between calls.
 */
#include "games/runner/RunBallProxy.h"

#include "games/runner/RunBallGameList.h"
#include "net/http/SharedCall.h"

using SharedCall::Ask;
using SharedCall::Read;

void RunBallProxy::GetGameDataNew(const std::string& game_id, const Callback<Json>& callback,
                                  const Callback<Json>& failed) {
    Ask(
        PROTOCOLS::musicGameData, {{"game_id", game_id}},
        [callback](const Json& reply) { callback(reply["game_data"]); }, failed,
        Asking::Quiet); // its page says so, and lets one leave
}

void RunBallProxy::MusicGameStart(const std::string& game_id,
                                  const Callback<std::string>& callback) {
    // When this fails nobody is told: the callback doesn't run, so the caller has to manage
    // without a token.
    Ask(
        PROTOCOLS::musicGameStart, {{"game_id", game_id}},
        [callback](const Json& reply) { callback(reply["game_token"].AsText()); },
        &SharedCall::Ignore, Asking::Quiet); // somebody hops already
}

void RunBallProxy::MusicGameEnd(const std::string& game_id, const std::string& game_token,
                                const std::string& game_result,
                                const Callback<Shared<MusicGameWinData>>& callback,
                                const Callback<>& refused) {
    Ask(
        PROTOCOLS::musicGameEnd,
        {{"game_id", game_id}, {"game_token", game_token}, {"game_result", game_result}},
        Read("game_end", callback), [refused](const Json&) { refused(); }, Asking::Quiet);
}

void RunBallProxy::MusicGameStarFun(const std::string& game_id, const std::string& type,
                                    const Callback<>& refused) {
    // The user reads the refusal first, then the caller undoes what it had already shown. The star
    // is the one request here that isn't asked quietly.
    auto takeBack = [refused](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        refused();
    };
    Ask(PROTOCOLS::musicGameStar, {{"game_id", game_id}, {"type", type}}, &SharedCall::Ignore,
        Callback<Json>(takeBack));
}
