// Eight at the spies' table, all of them simple clients.
#include "proto/undercover.pb.h"
#include "tests/localserver/GameServerTest.h"

// Plays the spies' game from the first talk to a vote with a clear result. Eight guests sit down
// ready, then one loop hands each received message to a handler that ends talks, casts votes and
// lets the last seat write down the outcome. The count of finished votes steers the choices: three
// ties, then a majority.
class ServerSpiesTest : public GameServerTest {};

TEST_F(ServerSpiesTest, WhoTiesTalksAndIsVotedForUntilOneHasToGo) {
    std::vector<Ref<Guest>> people;
    for (const char* name : {"Ann", "Ben", "Cleo", "Dan", "Eve", "Finn", "Gus", "Hana"}) {
        people.push_back(Enter(name, "spy-library"));
        Protos::UPrepareRequest request;
        request.Ready = true;
        // The guest is already in the list, so seats count from 1: Ann gets 1, Hana 8.
        request.Sit = std::uint32_t(people.size());
        people.back()->Send(Opcode::UPrepareRequest, request);
    }
    constexpr int ties = 3;
    constexpr unsigned voteEvent = 3, talkEvent = 4;
    std::string story; // "1 talks:2, 1 out:1, "
    int votes = 0, talks = 0;
    auto hear = [&](std::size_t seat, Opcode id, const std::string& body) {
        const auto& guest = people[seat];
        if (id == Opcode::UTalkPush) {
            Protos::UTalkNotify end;
            end.TalkId = Protos::UTalkPush::Parse(body)->TalkId;
            guest->Send(Opcode::UTalkNotify, end);
        } else if (id == Opcode::UVoteStartPush) { // half of them for each of the first two
            auto start = *Protos::UVoteStartPush::Parse(body);
            Protos::UVoteRequest vote;
            vote.VoteId = start.VoteId;
            // Up to the third tie, seats 0, 3, 5 and 7 choose the second target and 1, 2, 4 and 6
            // the first: four each. After that only seat 0 stays with the second, so it is 7 to 1.
            const std::size_t choice = seat < 2 ? 1 - seat : votes < ties ? seat % 2 : 0;
            vote.Target = start.Targets.at(choice);
            guest->Send(Opcode::UVoteRequest, vote);
        } else if (id == Opcode::UEventPush && seat == people.size() - 1) { // the last one to vote
            auto event = *Protos::UEventPush::Parse(body)->E;
            talks += event.Topic == talkEvent;
            if (event.Topic != voteEvent)
                return;
            // Only the last seat's copy of the event gets here, so each vote counts once.
            ++votes;
            story +=
                Format("round {0}: {1} talk, {2} tie; ", event.Round, std::exchange(talks, 0),
                       event.VoteResult->Identity.empty() ? event.VoteResult->Winner.size() : 0);
        }
    };
    Hurry(20);
    Await([&] {
        for (std::size_t seat = 0; seat < people.size(); ++seat)
            for (const auto& info : std::exchange(people[seat]->played, {}))
                hear(seat, Opcode(info.Opcode), info.Message);
        return votes > ties;
    });
    EXPECT_EQ(story, "round 1: 8 talk, 2 tie; round 1: 2 talk, 2 tie; round 1: 2 talk, 2 tie; "
                     "round 1: 2 talk, 0 tie; ");
}
