// Twelve at the fire, some of them simple clients.
#include "games/werewolf/LRSTypes.h"
#include "proto/sync.pb.h"
#include "proto/werewolf.pb.h"
#include "tests/localserver/GameServerTest.h"

namespace {

using Card = eLRSIdentity;

// Somebody who plays by themselves, and remembers what they were told.
struct Sitter {
    // The card is the one this guest wishes for; the start of the game is checked against it.
    Sitter(const Ref<Guest>& guest, Card card) : guest(guest), card(card) {}

    Ref<Guest> guest;
    Card card;
    // Filled when the game starts, and empty for cards that aren't told of any mates. The usual
    // vote spares whoever is in here.
    std::vector<std::string> mates;
    // Kept in the order they came and never cleared, so a second game in the same room adds to
    // them.
    std::vector<Protos::WEvent> events;
    std::map<int, int> told; // how many messages of each kind
    std::set<std::string> votes;
    // Whom they choose; none: as they like.
    std::function<std::string(const Protos::VoteStartPush&)> chooses;
    // Winner stays 0 until the game is over, which is how a test knows that this one is through.
    Protos::GameFinishPush end;

    // Answers go out only from here, so a test has to call it again and again while the game runs.
    // The list is emptied before its messages are heard, so none is answered twice.
    void Play() {
        for (const auto& info : std::exchange(guest->played, {}))
            Hear(Opcode(info.Opcode), info.Message);
    }

private:
    void Hear(Opcode id, const std::string& body) {
        // Counted before the kind is looked at, so messages that get no answer here, such as vote
        // results, are in the count as well.
        ++told[int(id)];
        if (id == Opcode::WolfGameStartPush) {
            auto start = *Protos::GameStartPush::Parse(body);
            EXPECT_EQ(Card(std::uint32_t(start.Identity)), card);
            mates.assign(start.Teamates.begin(), start.Teamates.end());
        } else if (id == Opcode::WolfStartVotePush) {
            Vote(*Protos::VoteStartPush::Parse(body));
        } else if (id == Opcode::WolfUserOperationPush) {
            Operate(*Protos::UserOperationPush::Parse(body));
        } else if (id == Opcode::WolfTalkPush) {
            auto turn = *Protos::TalkPush::Parse(body);
            Protos::TalkNotify done;
            done.TalkId = turn.TalkId; // others' turns don't end by it
            guest->Send(Opcode::WolfTalkNotify, done);
        } else if (id == Opcode::WolfEventPush) {
            events.push_back(*Protos::WEventPush::Parse(body)->E);
        } else if (id == Opcode::WolfGameFinishPush) {
            end = *Protos::GameFinishPush::Parse(body);
        }
    }
    // Answers each vote at once. Without a choice of their own, they stand for sheriff when asked,
    // and otherwise take the last target that is neither themselves nor a mate: of self, X, Y and
    // a mate it is Y. If nobody is left, the target stays unset, but the answer is still sent.
    void Vote(const Protos::VoteStartPush& start) {
        // Whoever is asked to vote must be among the voters.
        EXPECT_TRUE(std::ranges::count(start.Voters, guest->id)) << start.Topic;
        votes.insert(start.Topic);
        Protos::VoteRequest vote;
        vote.VoteId = start.VoteId;
        if (chooses)
            vote.Target = chooses(start);
        else if (start.Topic == "POLICE_APPLY")
            vote.Target = guest->id;
        else
            for (const auto& target : start.Targets)
                if (target != guest->id && std::ranges::count(mates, target) == 0)
                    vote.Target = target;
        guest->Send(Opcode::WolfVoteRequest, vote);
    }
    // Takes the last offered operation that has targets, and the first of its targets. If none has
    // any, the request goes out with the group alone, so the offer is answered in any case.
    void Operate(const Protos::UserOperationPush& offer) {
        Protos::UserOperationRequest request;
        request.GroupId = offer.GroupId;
        for (const auto& operation : offer.Oplist)
            if (!operation.Targets.empty()) {
                request.Operation = operation.Code;
                request.Target = operation.Targets.front();
            }
        guest->Send(Opcode::WolfUserOperationRequest, request);
    }
};

class ServerWolvesTest : public GameServerTest {
protected:
    // Asks for a seat, with a wish for a card if one is given, and waits for the answer. With
    // isReady false it asks to stand up again.
    static Protos::PrepareResponse Sit(const Ref<Guest>& guest, unsigned seat, Card wish = {},
                                       bool isReady = true) {
        Protos::PrepareRequest request;
        request.Sit = seat;
        request.Ready = isReady;
        request.Identity = unsigned(wish);
        guest->Send(Opcode::WolfPrepareRequest, request);
        return Next<Protos::PrepareResponse>(guest, Opcode::WolfPrepareResponse);
    }
    // Passes over events of other topics. A push without an event ends the search with an empty
    // one.
    static Protos::WEvent NextEvent(const Ref<Guest>& guest, eLRSEvent topic) {
        while (true) {
            auto push = Next<Protos::WEventPush>(guest, Opcode::WolfEventPush);
            if (!push.E || push.E->Topic == unsigned(topic))
                return push.E ? *push.E : Protos::WEvent();
        }
    }
    // Relies on the answer's opcode being the request's plus one, and on the answer having a
    // Result. Gives the code, 0 if the request was accepted.
    template <class Response>
    static int Try(const Ref<Guest>& guest, Opcode id, const Protos::Message& request) {
        guest->Send(id, request);
        return Next<Response>(guest, Opcode(int(id) + 1)).Result->Code;
    }
};

} // namespace

// Seven guests with different cards play a game to its end beside the server's own people. Then
// what each of them was told is compared.
TEST_F(ServerWolvesTest, AWholeGameTellsEverybodyOnlyWhatTheyMayKnow) {
    std::vector<Sitter> sitters;
    for (const auto& [name, card] : {std::pair("Ann", Card::Wolf),
                                     {"Ben", Card::Wolf},
                                     {"Cleo", Card::Witch_nvwu},
                                     {"Dan", Card::Prophet_yuyanjia},
                                     {"Eve", Card::Hunter},
                                     {"Finn", Card::Idiot_baici},
                                     {"Gus", Card::Civilian_pinmin}}) {
        sitters.emplace_back(Enter(name, "wolf-camp"), card);
        // The size already includes the newcomer, so Ann sits on 3 and Gus on 9. The other five
        // seats are left to the server.
        EXPECT_EQ(Sit(sitters.back().guest, unsigned(sitters.size()) + 2, card).Result->Code, 0);
    }
    Hurry(40);
    // These references hold only because nobody is added to the vector from here on.
    Sitter &ann = sitters[0], &ben = sitters[1], &cleo = sitters[2];
    Await([&] {
        for (Sitter& one : sitters)
            one.Play();
        return std::ranges::all_of(sitters, [](const Sitter& one) { return one.end.Winner > 0; });
    });
    // Four wolves play, so each has three mates; only Ben among them is a guest.
    EXPECT_TRUE(std::ranges::count(ann.mates, ben.guest->id) && ann.mates.size() == 3);
    EXPECT_TRUE(cleo.mates.empty());
    EXPECT_EQ(ann.events.back().Round, ann.events.rbegin()[1].Round) << "it ends in its last round";
    EXPECT_TRUE(ann.votes.contains("WOLF") && ann.told[int(Opcode::WolfVoteResultPush)] > 0);
    EXPECT_TRUE(cleo.told[int(Opcode::WolfUserOperationPush)] > 0);
    for (Sitter& one : sitters) {
        SCOPED_TRACE(EnumName(one.card));
        // All get the same number of events, so a secret may only be left out of an event; the
        // event itself still has to come.
        EXPECT_EQ(one.events.size(), ann.events.size()) << "by which clients know what they missed";
        const bool isWolf = one.card == Card::Wolf;
        EXPECT_TRUE(isWolf || (!one.votes.contains("WOLF") &&
                               one.told[int(Opcode::WolfVoteResultPush)] == 0));
        // In the night's events from the wolves' start to the end of the gods' part, a guest may
        // find no user but themselves. Targets are shown to wolves and the witch alone.
        for (const auto& event : one.events) {
            const auto topic = eLRSEvent(std::uint32_t(event.Topic));
            if (topic < eLRSEvent::EventWolfStart || topic > eLRSEvent::EventGodDone)
                continue;
            for (const auto& user : event.Users)
                EXPECT_EQ(user, one.guest->id);
            EXPECT_TRUE(event.Targets.empty() || isWolf || one.card == Card::Witch_nvwu);
        }
        // At the end all cards are open. The counts add up to the twelve seats: 4 + 1 + 1 + 1 + 1
        // + 4.
        std::map<unsigned, int> cards;
        for (const auto& user : one.end.Users)
            ++cards[user.Identity];
        EXPECT_EQ(cards,
                  (std::map<unsigned, int>{{1, 4}, {2, 1}, {4, 1}, {8, 1}, {16, 1}, {32, 4}}));
    }
    EXPECT_EQ(Sit(ann.guest, 1).Result->Code, 0) << "and again";
    // The events of the first game are still there, so only a higher number shows that the next
    // one has begun.
    const auto before = ann.events.size();
    Await([&] {
        ann.Play();
        return ann.events.size() > before;
    });
}

// Guests take all twelve seats, so each vote goes as planned here and no choice is left to the
// server's own people.
TEST_F(ServerWolvesTest, ASecondTieLeavesNoSheriffAndNobodyVotesForAnExiledFoolAgain) {
    std::vector<Card> cards = {Card::Civilian_pinmin, Card::Idiot_baici, Card::Hunter,
                               Card::Witch_nvwu, Card::Prophet_yuyanjia};
    // Five cards, three civilians and four wolves make twelve. The fool's card is second, and the
    // last seat is a wolf's.
    cards.insert(cards.end(), 3, Card::Civilian_pinmin);
    cards.insert(cards.end(), 4, Card::Wolf);
    std::vector<Sitter> sitters;
    for (Card card : cards) {
        sitters.emplace_back(Enter("Guest " + ToText(sitters.size()), "wolf-camp"), card);
        Sit(sitters.back().guest, unsigned(sitters.size()), card);
    }
    const std::string other = sitters[0].guest->id, fool = sitters[1].guest->id;
    std::string mayExileFool; // "yes no "
    for (std::size_t i = 0; i < sitters.size(); ++i)
        sitters[i].chooses = [&, i](const Protos::VoteStartPush& start) {
            // Only the first two stand for sheriff, so there are exactly two to vote for.
            if (start.Topic == "POLICE_APPLY")
                return i < 2 ? sitters[i].guest->id : "";
            // Even seats vote for one, odd seats for the other. It is a tie whether the two
            // candidates vote or not: 6 to 6 or 5 to 5.
            if (start.Topic == "POLICE")
                return i % 2 ? fool : other;
            if (start.Topic != "EXILE")
                return std::string();
            // The fool is exiled by all in the first such vote, but stays in the game. In the next
            // one they must be missing from the targets.
            const bool may = std::ranges::count(start.Targets, fool) > 0;
            // One seat writes it down for all, so each vote adds one word, not twelve.
            if (i == sitters.size() - 1)
                mayExileFool += may ? "yes " : "no ";
            return may ? fool : "";
        };
    Hurry(40);
    Await([&] {
        for (Sitter& one : sitters)
            one.Play();
        return mayExileFool.ends_with("no ");
    });
    EXPECT_EQ(mayExileFool, "yes no ");
    std::vector<std::size_t> ties; // how many are to talk once more
    for (const auto& event : sitters[0].events)
        if (event.Topic == unsigned(eLRSEvent::EventPoliceVoteEnd))
            ties.push_back(event.Targets.size());
    // The first tie names both candidates for another talk, the second names nobody.
    EXPECT_EQ(ties, (std::vector<std::size_t>{2, 0}));
}

TEST_F(ServerWolvesTest, SeatsAreChosenAndTheServersOwnPeopleMakeRoom) {
    auto ann = Enter("Ann", "wolf-camp");
    EXPECT_EQ(Sit(ann, 5).Result->Code, 0);
    Hurry(8);
    // Ann has her seat already. Each push with Ready adds one and each without takes one away, so
    // the count stays right even if somebody gets up in between.
    int seated = 1;
    while (seated < 12)
        seated += Next<Protos::PreparePush>(ann, Opcode::WolfPreparePush).Ready ? 1 : -1;
    // The table is full now, and Ben still has to find his seat before the game starts.
    Hurry(1);
    auto ben = Enter("Ben", "wolf-camp"); // all seats are taken, and yet one is free for him
    // One of the server's own gets up when Ben comes in, and this push tells which seat is free
    // for him.
    auto left = Next<Protos::PreparePush>(ann, Opcode::WolfPreparePush);
    EXPECT_FALSE(left.Ready);
    EXPECT_EQ(Sit(ben, 5).Result->Msg, "Somebody sits there");
    EXPECT_EQ(Sit(ben, left.Sit).Result->Code, 0);
    EXPECT_EQ(Next<Protos::PreparePush>(ann, Opcode::WolfPreparePush).UserId, ben->id);

    Hurry(10);
    NextEvent(ben, eLRSEvent::EventStart);
    EXPECT_NE(Sit(ben, left.Sit, {}, false).Result->Code, 0) << "too late to stand up";
    auto cleo = Enter("Cleo", "wolf-camp");
    EXPECT_TRUE(cleo->isIn) << "to watch";
    EXPECT_NE(Sit(cleo, 3).Result->Code, 0);
    auto seen = Snapshot(cleo);
    // Somebody who watches sees all twelve but none of their cards: 63 covers the six cards, 1 + 2
    // + 4 + 8 + 16 + 32.
    EXPECT_EQ(seen.WereWolf->Users.size(), 12u);
    for (const auto& user : seen.WereWolf->Users)
        EXPECT_EQ(user.Identity & 63u, 0u);
    // With both guests gone the game comes to its end, though the server's own still sat there.
    // Cleo hears of it and may then sit down herself.
    ann->Leave();
    ben->Leave();
    Next<Protos::GameFinishPush>(cleo, Opcode::WolfGameFinishPush);
    EXPECT_EQ(Sit(cleo, 3).Result->Code, 0) << "nobody plays any more";
}

// Ann loses her link in the middle of the wolves' vote and Ben goes to another room for a while.
// Both must find their places as they were.
TEST_F(ServerWolvesTest, WhoComesBackFindsSeatCardAndVote) {
    auto ann = Enter("Ann", "wolf-camp"), ben = Enter("Ben", "wolf-camp");
    // Drops the link and connects again. Status 1 in the push that follows means that a game is on
    // to go back to.
    auto isOfferedGame = [&] {
        ann->LoseLink();
        ann->Connect();
        return Next<Protos::RoomRestorePush>(ann, Opcode::RoomRestorePush).GameStatus == 1;
    };
    EXPECT_FALSE(isOfferedGame()) << "there is none yet";
    Sit(ann, 1, Card::Wolf);
    Sit(ben, 2, Card::Wolf);
    Hurry(30);
    NextEvent(ann, eLRSEvent::EventNight);
    // From here on the vote has to stay open while Ann reconnects and tries several answers, so
    // the haste ends before it is awaited.
    Hurry(1);
    auto vote = Next<Protos::VoteStartPush>(ann, Opcode::WolfStartVotePush);
    EXPECT_TRUE(isOfferedGame());
    auto snapshot = Snapshot(ann);
    const auto& game = *snapshot.WereWolf;
    ASSERT_TRUE(game.Vote);
    // It is still the same vote, with the time that is left of it and not a fresh one: more than
    // 10, but no more than at its start.
    EXPECT_TRUE(game.Vote->VoteId == vote.VoteId && game.Vote->T > 10 && game.Vote->T <= vote.T);
    // As a wolf Ann sees the card 1 on four people, herself among them, and 0 on the rest.
    int wolves = 0;
    for (const auto& user : game.Users) {
        wolves += user.Identity == 1;
        EXPECT_TRUE(user.Identity <= 1) << "of the others one knows nothing";
        EXPECT_TRUE(user.UserId != ann->id || user.Sit == 1);
    }
    EXPECT_EQ(wolves, 4);

    Protos::VoteRequest request;
    request.VoteId = vote.VoteId;
    // A target that isn't offered is refused without using up her vote, as the valid one below
    // still counts.
    request.Target = "nobody";
    EXPECT_NE(Try<Protos::VoteResponse>(ann, Opcode::WolfVoteRequest, request), 0);
    request.Target = vote.Targets.back();
    // Makes the server refuse just one vote with code 7, so the same request goes through when
    // sent again.
    Server().Make("rooms/WolfVoteRequest", "refuse=7&times=1");
    ann->Send(Opcode::WolfVoteRequest, request);
    // Read in full and not through Try, since the refusal must also name the vote it belongs to.
    auto refusal = Next<Protos::VoteResponse>(ann, Opcode::WolfVoteResponse);
    EXPECT_TRUE(refusal.Result->Code == 7 && refusal.VoteId == vote.VoteId) << "to choose again";
    EXPECT_EQ(Try<Protos::VoteResponse>(ann, Opcode::WolfVoteRequest, request), 0);
    // Ben is a wolf as well, so he is told how she voted.
    EXPECT_EQ(Next<Protos::VotePush>(ben, Opcode::WolfVotePush).Voter, ann->id);
    ben->Leave();
    Hurry(30); // the others go on without him
    Protos::UserOperationRequest shot;
    // Ann holds a wolf's card, so the hunter's shot is not hers to fire.
    shot.Operation = unsigned(eLRSOpera::OperationHunt);
    shot.Target = ben->id;
    EXPECT_NE(Try<Protos::UserOperationResponse>(ann, Opcode::WolfUserOperationRequest, shot), 0);
    ben->Enter("greenhouse");
    Await([&] { return ben->isIn; });
    // Forgets what came up to now, so that anything found later was sent while he was in the other
    // room.
    ben->played.clear();
    // Waits through Ann until the game has moved on, as otherwise there might have been nothing to
    // send him.
    NextEvent(ann, eLRSEvent::EventDayFirst);
    EXPECT_TRUE(ben->played.empty()) << "he is elsewhere";
    ben->Enter("wolf-camp");
    Await([&] { return ben->isIn; });
    auto again = Snapshot(ben);
    auto he = std::ranges::find(again.WereWolf->Users, ben->id, &Protos::WUser::UserId);
    // He has his old seat 2 and his wolf's card again, and no longer counts as offline.
    EXPECT_TRUE(he->Sit == 2 && (he->Identity & 1) && !he->Offline);
}

// Ben sends one value after another, and Ann must hear only those that speak for him.
TEST_F(ServerWolvesTest, NobodyTalksOrHauntsForSomebodyElse) {
    auto ann = Enter("Ann", "wolf-camp"), ben = Enter("Ben", "wolf-camp");
    // The robot's id begins with Ben's own, so comparing just the beginning would let "id:1:0.5"
    // pass as his.
    const std::string own = ben->id, robot = ben->id + ":1";
    // The number of parts matters as well: a ghost in LRSGhost has three, in SKGhost four. Typed
    // text may have colons of its own, as "Seat 2: you!" shows.
    for (const auto& [key, value, passes] : {std::tuple("lrsvoice", own + ":0.5", true),
                                             {"lrsvoice", ann->id + ":0.5", false},
                                             {"lrsvoice", robot + ":0.5", false},
                                             {"GameTalkVoice", robot + ":0.5", false},
                                             {"UserAnis", own + ":wave", true},
                                             {"UserAnis", "wave", false},
                                             {"LRSGhost", own + ":3.5:-1", true},
                                             {"LRSGhost", ann->id + ":3.5:-1", false},
                                             {"LRSGhost", own + ":1", false},
                                             {"SKGhost", own + ":3.5:0:-1", true},
                                             {"SKGhost", ann->id + ":3.5:0:-1", false},
                                             {"SKtalkinput", own + ":Seat 2: you!", true},
                                             {"SKtalkinput", ann->id + ":Me!", false}}) {
        // Otherwise the "done" of the round before would end the wait at once.
        ann->heard.clear();
        Protos::SyncRequest request;
        request.UserState.Make().Values[key] = value;
        ben->Send(Opcode::SyncRequest, request);
        // Sent after the value by the same guest, so once Ann hears it, a value that is still
        // missing was held back and isn't just late.
        ben->Say("done");
        Await([&] { return ann->heard.contains("done"); });
        EXPECT_EQ(ann->heard.contains(key), passes) << key << " " << value;
    }
}
