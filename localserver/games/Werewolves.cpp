/*
 * Connects the wolves' table with its clients: it seats people, takes their votes and card
 * actions, and tells each reader what they may know. The course of the game opens a ballot or
 * fills offers_, and the handlers here check the answers against these and write them to ballot_,
 * offers_ and cards_, where the course picks them up. Events go into story_ unabridged, and
 * EventFor cuts them down for a reader both when they happen and when Fill rebuilds the story
 * later. The server's own players send ordinary requests through Rooms, so the same checks apply
 * to them.
 */
#include "localserver/games/Werewolves.h"

#include "localserver/World.h"
#include "localserver/games/StageScene.h"
#include "localserver/games/wolves/WolfTimes.h"

static constexpr std::size_t people = 12;

Werewolves::Werewolves(const std::string& roomId) : TableGame(roomId, people) {
    // True just in the first round and for players who are not in company_, the ones the server
    // plays itself. round_ is read when this is called, not when it is set.
    minds_.spares = [this](const std::string& userId) { // nobody comes to play a single round
        return round_ == 1 && !company_.Find(userId);
    };
    Answer<Protos::PrepareRequest, Protos::PrepareResponse>(
        Opcode::WolfPrepareRequest, [this](const std::string& userId, const auto& request, auto&) {
            return Sit(userId, request);
        });
    Answer<Protos::VoteRequest, Protos::VoteResponse>(
        Opcode::WolfVoteRequest, [this](const std::string& userId, const auto& request, auto&) {
            return Decide(userId, request);
        });
    // Unlike the other handlers this one also fills in the response, with the target and what the
    // seer found out.
    Answer<Protos::UserOperationRequest, Protos::UserOperationResponse>(
        Opcode::WolfUserOperationRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            return Operate(userId, request, response);
        });
    Note<Protos::TalkNotify>(
        Opcode::WolfTalkNotify,
        [this](const std::string& userId, const auto& end) { EndTurn(userId, end.TalkId); });
}

// -- Seats -----------------------------------------------------------------------------------------------------------

std::string Werewolves::Sit(const std::string& userId, const Protos::PrepareRequest& request) {
    if (!request.Ready)
        return GetReady(userId, false);
    std::string why = TakeSeat(userId, request.Sit);
    // A wish counts once the seat is really taken. It waits in wishes_ until Run hands it to the
    // deal.
    if (why.empty())
        wishes_[userId] = request.Identity;
    return why;
}

void Werewolves::Prepare(const std::string& companion) {
    Protos::PrepareRequest request;
    request.Ready = true;
    Rooms::Get().Act(companion, Opcode::WolfPrepareRequest, request);
}

void Werewolves::TellSeat(const Player& player, bool isReady) {
    Protos::PreparePush push;
    push.UserId = player.id;
    push.Sit = player.seat;
    push.Ready = isReady;
    TellRoom(Opcode::WolfPreparePush, push, player.id);
}

// -- The story -------------------------------------------------------------------------------------------------------

void Werewolves::Announce(eLRSEvent topic, const Ids& users, const Ids& targets,
                          const Protos::VoteResultPush* result) {
    // For what everybody may know: users and targets reach the whole audience unchanged.
    Happening happening;
    happening.event.Users = {users.begin(), users.end()};
    happening.event.Targets = {targets.begin(), targets.end()};
    if (result)
        happening.event.VoteResult = *result;
    Add(topic, happening);
}

void Werewolves::AnnounceSecretly(eLRSEvent topic, const Ids& users, const Ids& targets,
                                  const Ids& insiders) {
    // The audience still gets the event itself, so all can follow which step the game is at, but
    // EventFor takes out the names that a reader may not see.
    Happening happening{.isSecret = true, .insiders = insiders};
    happening.event.Users = {users.begin(), users.end()};
    happening.event.Targets = {targets.begin(), targets.end()};
    Add(topic, happening);
}

void Werewolves::Add(eLRSEvent topic, Happening& happening) {
    // The event must be complete before it goes into story_, which stores a copy. round_ has to be
    // right by then too.
    happening.event.Topic = unsigned(topic);
    happening.event.CreateTime = Now();
    happening.event.Round = round_;
    story_.push_back(happening);
    for (const std::string& reader : Audience()) {
        Protos::WEventPush push;
        push.E = EventFor(happening, reader);
        Tell(reader, Opcode::WolfEventPush, push);
    }
}

// Of a secret event's users a reader finds at most themselves, and the targets stay for insiders
// alone. When four wolves have chosen, each wolf sees their own id and the prey, an insider witch
// sees no users but the prey, and a villager sees neither.
Protos::WEvent Werewolves::EventFor(const Happening& happening, const std::string& reader) {
    Protos::WEvent event = happening.event;
    if (!happening.isSecret)
        return event;
    std::erase_if(event.Users, [&](const auto& user) { return user != reader; });
    if (std::ranges::count(happening.insiders, reader) == 0)
        event.Targets.clear();
    return event;
}

void Werewolves::TellCards() {
    for (const std::string& reader : Audience()) {
        Protos::GameStartPush push;
        // The audience can include somebody without a seat, who has no card to look up and gets an
        // empty push.
        if (Find(reader))
            push.Identity = cards_.Of(reader).Identity;
        // Just the wolves learn who their mates are.
        if (cards_.Is(reader, Card::Wolf))
            for (const std::string& mate : cards_.In(Card::Wolf))
                if (mate != reader)
                    push.Teamates.push_back(mate);
        Tell(reader, Opcode::WolfGameStartPush, push);
    }
}

// -- Talking and voting ----------------------------------------------------------------------------------------------

void Werewolves::TellTurn(const Turn& turn) {
    Announce(eLRSEvent::EventTalkStart, {turn.userId});
    TellRoom(Opcode::WolfTalkPush, AsPush<Protos::TalkPush>(turn));
}

void Werewolves::TellVote(const Ballot& ballot) {
    // Others are not sent the ballot itself, so the wolves' vote doesn't give them away.
    for (const std::string& voter : ballot.voters)
        Tell(voter, Opcode::WolfStartVotePush, AsPush<Protos::VoteStartPush>(ballot));
}

// Wolves see each other's choices, and all who raises a hand. Other votes are secret until they end.
std::string Werewolves::Decide(const std::string& userId, const Protos::VoteRequest& request) {
    // In this vote people choose themselves or nobody: an empty target means that they don't want
    // to be sheriff.
    const bool isForOneself = ballot_.topic == eLRSVote::VOTE_POLICE_APPLY;
    if (isForOneself && !request.Target.empty() && request.Target != userId)
        return "They raise their own hand";
    // Cast comes before any push, so that a refused vote isn't shown to the others.
    std::string why = Cast(userId, request.VoteId, request.Target);
    if (!why.empty() || (!isForOneself && ballot_.topic != eLRSVote::VOTE_WOLF))
        return why;
    Protos::VotePush push;
    push.VoteId = ballot_.id;
    push.Topic = ballot_.topic;
    push.Target = request.Target;
    push.Voter = userId;
    for (const std::string& voter : ballot_.voters)
        if (voter != userId)
            Tell(voter, Opcode::WolfVotePush, push);
    return "";
}

// Reads ballot_, so it must be called after a vote and before the next one begins.
Protos::VoteResultPush Werewolves::Result(const Ids& winners) const {
    Protos::VoteResultPush push;
    push.VoteId = ballot_.id;
    push.Topic = ballot_.topic;
    push.Winner = {winners.begin(), winners.end()};
    for (const auto& [target, halves] : Tickets())
        push.Tickets[target] = halves;
    // Going through the voters rather than the choices gives those who were silent an entry with
    // an empty target.
    for (const std::string& voter : ballot_.voters) { // also who said nothing
        auto choice = ballot_.choices.find(voter);
        push.Voted[voter] = choice == ballot_.choices.end() ? "" : choice->second;
    }
    return push;
}

std::map<std::string, std::uint32_t> Werewolves::Tickets() const {
    // By day weights are in halves, so that whole numbers can also hold half a vote. In the other
    // votes a voter counts as 1.
    const bool isByDay =
        ballot_.topic == eLRSVote::VOTE_EXILE || ballot_.topic == eLRSVote::VOTE_POLICE;
    return ballot_.Tickets(
        [&](const std::string& voter) { return isByDay ? cards_.WeightOf(voter) : 1; });
}

// -- What somebody may do --------------------------------------------------------------------------------------------

std::string Werewolves::Operate(const std::string& userId,
                                const Protos::UserOperationRequest& request,
                                Protos::UserOperationResponse& response) {
    // The GroupId ties an answer to one question. An answer that comes late, when the next
    // question has been put, is refused here.
    auto found = offers_.find(userId);
    if (found == offers_.end() || found->second.isOver ||
        found->second.push.GroupId != request.GroupId)
        return "You can't do that now";
    Offer& offer = found->second;
    const auto did = eLRSOpera(request.Operation);
    auto offered =
        std::ranges::find(offer.push.Oplist, request.Operation, &Protos::Operation::Code);
    // Declining needs no target, so it skips the check against the list. The badge may also be
    // given to nobody.
    const bool isNothing = did == eLRSOpera::OperationCancel ||
                           (did == eLRSOpera::OperationPoliceTransfer && request.Target.empty());
    // Action and target must both be in the offer as it was sent: a potion that is used up has no
    // targets there, so any use of it fails.
    if (!isNothing && (offered == offer.push.Oplist.end() ||
                       std::ranges::count(offered->Targets, request.Target) == 0))
        return "You can't do that to them";
    // A refusal above leaves the offer open for another try, but from here on it is used up. That
    // is why the witch can't use both potions in one night.
    offer.isOver = true;
    // did stays OperationCancel and target stays empty, which the course of the game reads as
    // nothing done.
    if (isNothing)
        return "";
    offer.did = did;
    offer.target = response.Target = request.Target;
    // Noted on the card at once, since later nights look there to see whether a potion is left or
    // a player was looked at already. Who dies of it is settled later, in UsePowers and Shoot. For
    // the seer, true means that the target is no wolf.
    Protos::WUser& card = cards_.Of(userId);
    if (did == eLRSOpera::OperationPoison_nvduyao)
        card.Poison = request.Target;
    else if (did == eLRSOpera::OperationRevival_nvjieyao)
        card.Revival = request.Target;
    else if (did == eLRSOpera::OperationHunt)
        card.Hunted = request.Target;
    else if (did == eLRSOpera::OperationVerify_yuyanjia)
        card.Verified[request.Target] = response.VerifiedResult =
            !cards_.Is(request.Target, Card::Wolf);
    return "";
}

// -- Who comes back, and who comes late ------------------------------------------------------------------------------

void Werewolves::Fill(Protos::RoomInfo& snapshot, const std::string& reader) const {
    Protos::WereWolfInfo& game = snapshot.WereWolf.Make();
    for (const auto& [key, seconds] : WolfTimes::settings)
        game.Setting[key] = std::uint32_t(seconds * 1000 / Rate());
    game.Setting["Player"] = people;
    // The cards of the last game may still be there when none is being played, so isPlaying_ is
    // needed too. Readers then get just ids and seats.
    if (!isPlaying_ || cards_.All().empty()) {
        for (const Player& player : players_) {
            Protos::WUser& user = game.Users.emplace_back();
            user.UserId = player.id;
            user.Sit = player.seat;
        }
        return;
    }
    game.Status = unsigned(eLRSGameStatus::GameStatusStart);
    game.Round = round_;
    for (const Player& player : players_) {
        game.Users.push_back(cards_.About(player.id, reader));
        game.Users.back().Offline = !IsHere(player.id);
    }
    // The same filter as when it happened, so coming back reveals nothing more.
    for (const Happening& happening : story_)
        game.Events.push_back(EventFor(happening, reader));
    if (turn_.isOpen)
        game.Talk = AsPush<Protos::TalkPush>(turn_);
    if (ballot_.IsFor(reader))
        game.Vote = AsPush<Protos::VoteStartPush>(ballot_);
    if (auto offer = offers_.find(reader); offer != offers_.end() && !offer->second.isOver) {
        game.UserOperation = offer->second.push;
        // The stored push has the time that was left when it was sent. Somebody who comes back 8
        // seconds into a 20 second offer must see 12.
        game.UserOperation->T = SecondsUntil(offer->second.until);
    }
}

// -- The server's own ------------------------------------------------------------------------------------------------

void Werewolves::SendVote(const std::string& own, const std::string& target) {
    Protos::VoteRequest request;
    request.VoteId = ballot_.id;
    request.Target = target;
    Rooms::Get().Act(own, Opcode::WolfVoteRequest, request);
}

std::string Werewolves::Choose(const std::string& own, const Ballot& ballot) {
    return minds_.Vote(own, ballot);
}

std::string Werewolves::Line(const std::string& own) {
    // Without a suspect there is nobody to talk about, and the line is empty. Otherwise the
    // suspect's seat is put into a random sentence.
    const std::string suspect = minds_.Suspect(own);
    const auto& lines = GamesFile()["wolves-say"].Items();
    return suspect.empty() ? ""
                           : Format(lines.at(Random(0, int(lines.size()) - 1)).AsText(),
                                    cards_.Of(suspect).Sit);
}
