/*
 * Keeps eleven guests in the werewolf room who answer the server without thinking. The constructor
 * lets them enter, Sit sends their seats and cards, and Play hands what each has received since to
 * Hear, which answers votes, card operations and talks by the plan in the public fields. Without
 * Play nobody answers, so it must be called as long as the game runs.
 */
#include "tour/games/FireGuests.h"

#include "games/werewolf/LRSEventCtr.h"
#include "net/http/PROTOCOLS.h"
#include "proto/werewolf.pb.h"
#include "tour/Guest.h"

using Network::Opcode;

FireGuests::FireGuests(int freeSeat) {
    using enum eLRSIdentity;
    int seat = 0;
    for (auto [name, card] : {std::pair("Mia", Wolf),
                              {"Theo", Wolf},
                              {"Pepper", Wolf},
                              {"Noor", Wolf},
                              {"Kofi", Witch_nvwu},
                              {"Ines", Prophet_yuyanjia},
                              {"Ravi", Idiot_baici},
                              {"Zola", Civilian_pinmin},
                              {"Finn", Civilian_pinmin},
                              {"Amara", Civilian_pinmin},
                              {"Bo", Civilian_pinmin}}) {
        // Steps over the user's chair: with freeSeat 5 the wolves get 1 to 4, the witch 6 and the
        // last villager 12.
        if (++seat == freeSeat)
            ++seat;
        all_.push_back({Create<Guest>(*PROTOCOLS::URL, name), seat, card});
        all_.back().guest->Enter("wolf-camp");
    }
}

FireGuests::~FireGuests() {
    for (const One& one : all_)
        if (one.guest)
            one.guest->Leave();
}

void FireGuests::Sit() {
    for (const One& one : all_) {
        Protos::PrepareRequest request;
        request.Sit = std::uint32_t(one.seat);
        request.Ready = true;
        request.Identity = unsigned(one.card);
        one.guest->Send(Opcode::WolfPrepareRequest, request);
    }
}

void FireGuests::Play() {
    // The list is emptied before the answers go out, so no message is answered twice.
    for (const One& one : all_)
        for (const auto& info : std::exchange(one.guest->played, {}))
            Hear(one, Opcode(info.Opcode), info.Message);
}

// Turns a seat into the user's id that requests need; a seat without a guest, such as the user's
// own, gives an empty one.
std::string FireGuests::At(int seat) const {
    auto one = std::ranges::find(all_, seat, &One::seat);
    return one == all_.end() ? "" : one->guest->id;
}

void FireGuests::Hear(const One& one, Opcode id, const std::string& body) {
    auto event = LRSEventCtr::Instance()->curLrsEvent;
    const std::size_t night = event ? std::size_t(event->round) : 1;
    if (id == Opcode::WolfStartVotePush) {
        auto start = *Protos::VoteStartPush::Parse(body);
        Protos::VoteRequest vote;
        vote.VoteId = start.VoteId;
        // With prey {12, 9} the wolves name seat 12 in the first night, 9 in the second and nobody
        // from the third on. The vote is sent even without a target.
        if (start.Topic == eLRSVote::VOTE_WOLF && night <= prey.size())
            vote.Target = At(prey[night - 1]);
        else if (start.Topic == eLRSVote::VOTE_EXILE)
            vote.Target = exiled;
        one.guest->Send(Opcode::WolfVoteRequest, vote);
    } else if (id == Opcode::WolfUserOperationPush) {
        Protos::UserOperationRequest request; // stays empty: nothing is done
        request.GroupId = Protos::UserOperationPush::Parse(body)->GroupId;
        if (one.card == eLRSIdentity::Witch_nvwu && night == 1 && poisoned) {
            request.Operation = unsigned(eLRSOpera::OperationPoison_nvduyao);
            request.Target = At(poisoned);
        }
        one.guest->Send(Opcode::WolfUserOperationRequest, request);
    } else if (id == Opcode::WolfTalkPush) {
        Protos::TalkNotify done; // ends only the own turn
        done.TalkId = Protos::TalkPush::Parse(body)->TalkId;
        one.guest->Send(Opcode::WolfTalkNotify, done);
    }
}
