/*
 * Plays hide and seek with eight seats, of which one seeks and seven hide. Begin deals the roles
 * and plans the phases with After, from Counting through Hiding to Seeking. Requests of clients
 * and of the server's own people end alike in Hide and Strike, which change roles_ and tell the
 * players. Play looks at roles_ on each beat, settles whether somebody has won, and moves the
 * server's own. Finish must tell the result before End empties the seats, while came_ and sought_
 * outlast the game, so that the seeking passes on.
 */
#include "localserver/games/HideAndSeek.h"

#include "localserver/Figures.h"
#include "localserver/games/StageScene.h"
#include "proto/clients.pb.h"

#include <algorithm>
#include <cmath>

static constexpr std::size_t people = 8;
// In seconds. Clients begin to count the time to hide once they have counted down to the start.
static constexpr int start = 3, card = 2, hiding = 20, seeking = 90;

HideAndSeek::HideAndSeek(const std::string& roomId) : Game(roomId, people) {
    Answer<Protos::DMMPrepareRequest, Protos::DMMPrepareResponse>(
        Opcode::DMMPrepareRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            std::string why = GetReady(userId, request.Ready);
            // Looked up after GetReady, so it is the seat just taken, or 0 once it is given up.
            response.Sit = Find(userId) ? Find(userId)->seat : 0;
            return why;
        });
    Answer<Protos::DMMHideRequest, Protos::DMMHideResponse>(
        Opcode::DMMHideRequest,
        [this](const std::string& userId, const auto&, auto&) { return Hide(userId); });
    Answer<Protos::DMMAtkRequest, Protos::DMMAtkResponse>(
        Opcode::DMMAtkRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            return Strike(userId, request, response);
        });
}

// Who comes back knows what they are, and who is on their side.
void HideAndSeek::Fill(Protos::RoomInfo& snapshot, const std::string& reader) const {
    Protos::DMMInfo& game = snapshot.DMM.Make();
    game.Status = isPlaying_;
    for (const Player& player : players_) {
        // roles_ keeps the last game's entries until the next Begin, so they count only while
        // isPlaying_ is set.
        auto role = isPlaying_ ? roles_.find(player.id) : roles_.end();
        Protos::DMMUser& user =
            game.Users.emplace_back(role == roles_.end() ? Protos::DMMUser() : role->second);
        user.UserId = player.id;
        user.Sit = player.seat;
        // Hidden first, then filled in from the start message that the reader was sent: a hider
        // learns who else hides, the seeker learns only their own role, and a watcher learns none.
        user.Identity = 0;
        for (const auto& start : Told<Protos::DMMGameStartPush>(reader, Opcode::DMMGameStartPush))
            if (player.id == reader || std::ranges::count(start.Teamates, player.id))
                user.Identity = start.Identity;
    }
    Protos::DMMSettings& setting = game.Setting.Make();
    // Clients count in real time, so the game's seconds are divided by the rate: 20 s of hiding
    // are 20000 at rate 1 and 5000 at rate 4.
    auto milliseconds = [](int seconds) { return std::uint32_t(seconds * 1000 / Rate()); };
    setting.Player = people;
    setting.Attacker = 1;
    setting.Defender = people - 1;
    setting.WaitAfterFull = milliseconds(start);
    setting.WaitAfterStart = milliseconds(card);
    setting.DurationDefenderHide = milliseconds(hiding);
    setting.DurationGame = milliseconds(seeking);
}

// -- Before it begins ------------------------------------------------------------------------------------------------

void HideAndSeek::Prepare(const std::string& companion) {
    Protos::DMMPrepareRequest request;
    request.Ready = true;
    Rooms::Get().Act(companion, Opcode::DMMPrepareRequest, request);
}

void HideAndSeek::Seated(const Player& player, bool isReady) {
    if (isReady && std::ranges::count(came_, player.id) == 0)
        came_.push_back(player.id);
    // In a circle round the entrance.
    if (Companion* own = isReady ? company_.Find(player.id) : nullptr) {
        const Vector3 entrance = StageScene(room_).entrance;
        // Seats are 20 degrees apart: seat 1 is at -80, seat 5 at 0 and seat 8 at 60.
        const float way = (float(player.seat) - 5) * 20 * engine::DegreesToRadians, far = 2.4f;
        own->Stand(entrance + Vector3(std::sin(way), 0, std::cos(way)) * far,
                   way * engine::RadiansToDegrees + 180);
    }
    Protos::DMMPreparePush push;
    push.UserId = player.id;
    push.Sit = player.seat;
    push.Ready = isReady;
    TellRoom(Opcode::DMMPreparePush, push, player.id);
}

// The first to come, next time the second, and so on.
std::string HideAndSeek::ChooseSeeker() {
    auto isNext = [&](const std::string& id) { return Find(id) && !sought_.contains(id); };
    auto next = std::ranges::find_if(came_, isNext);
    if (next == came_.end()) {
        // All who have a seat have had their turn, so it starts over. The second search finds
        // somebody, since Seated puts everyone who takes a seat into came_.
        sought_.clear();
        next = std::ranges::find_if(came_, isNext);
    }
    sought_.insert(*next);
    return *next;
}

void HideAndSeek::Begin() {
    phase_ = Counting;
    hidingPlaces_.clear();
    roles_.clear();
    const std::string seeker = ChooseSeeker();
    const auto places = StageScene(room_).Points(); // behind the door
    for (const Player& player : players_)
        if (Companion* own = company_.Find(player.id))
            own->Stand(places.at(player.seat - 1), 90);
    for (const Player& player : players_) {
        Protos::DMMUser& user = roles_[player.id];
        user.UserId = player.id;
        user.Sit = player.seat;
        user.Identity = player.id == seeker ? Seeker : Hider;
    }
    TellPlayers(Opcode::DMMFullPush, Protos::DMMFullPush());
    // With Begin at 0, the roles are told at 4, hiding starts at 6 and seeking at 25, and the time
    // is up after 115.
    After(start + 1, [this] {
        for (const Player& player : players_) {
            Protos::DMMGameStartPush push;
            push.Identity = roles_[player.id].Identity;
            for (const auto& [id, user] : roles_)
                if (id != player.id && user.Identity == push.Identity)
                    push.Teamates.push_back(id);
            Tell(player.id, Opcode::DMMGameStartPush, push);
            if (Companion* own = company_.Find(player.id); own && push.Identity == Seeker)
                HoldBat(*own, true);
        }
    });
    After(start + 1 + card, [this] {
        phase_ = Hiding;
        TellPlayers(Opcode::DMMDefenderStartPush, Protos::DMMDefenderStartPush());
    });
    After(start + 2 + hiding, [this] { // the seeker's card has closed by then
        phase_ = Seeking;
        // Set only now. Before that it holds 0 or the value of an earlier game, so Play must read
        // it only while Seeking.
        until_ = now_ + seeking;
        TellPlayers(Opcode::DMMAttackerStartPush, Protos::DMMAttackerStartPush());
    });
}

// -- Hiding and seeking ----------------------------------------------------------------------------------------------

static bool IsFound(const Protos::DMMUser& user) { return user.Status == 1; }

std::string HideAndSeek::Hide(const std::string& userId) {
    auto found = roles_.find(userId);
    // Hiding stays possible while the other seeks, so whoever is late can still do it, but not
    // once they are found.
    if (!isPlaying_ || phase_ == Counting || found == roles_.end() ||
        found->second.Identity != Hider || IsFound(found->second))
        return "You can't hide now";
    found->second.IsHide = true;
    Protos::DMMHidePush push;
    push.UserId = userId;
    TellPlayers(Opcode::DMMHidePush, push, userId);
    return "";
}

// Only hits on who hides count; all see the others, too.
std::string HideAndSeek::Strike(const std::string& userId, const Protos::DMMAtkRequest& request,
                                Protos::DMMAtkResponse& response) {
    auto seeker = roles_.find(userId), hider = roles_.find(request.Defender);
    if (!isPlaying_ || phase_ != Seeking || seeker == roles_.end() ||
        seeker->second.Identity != Seeker)
        return "You don't seek now";
    // A second hit on the same hider doesn't count, since Status is 1 by then. It is told like a
    // miss, with no Defender and a damage of 0.
    bool hits = request.Hit && hider != roles_.end() && hider->second.Identity == Hider &&
                !IsFound(hider->second);
    response.Defender = hits ? request.Defender : "";
    response.Hit = response.Death = hits;
    response.Damage = hits ? request.Damage : 0;
    if (hits) {
        // Even for the last hider this doesn't end the game here: Play notices it on a later beat,
        // when the players have been told of the hit.
        hider->second.Status = 1;
        hider->second.IsHide = false;
        hider->second.KilledBy = userId;
        if (Companion* own = company_.Find(request.Defender)) {
            Disguise(*own, false);
            own->Do("hurray");
        }
    }
    Protos::DMMAtkPush push;
    push.Attacker = userId;
    push.Defender = response.Defender;
    push.Hit = push.Death = hits;
    push.Damage = response.Damage;
    TellPlayers(Opcode::DMMAtkPush, push, userId);
    return "";
}

void HideAndSeek::Gone(const std::string& userId) {
    // Without this role Play can settle the game: if no seeker is left the hiders win, and if no
    // hider is left the seeker does.
    roles_.erase(userId);
    Protos::DMMPreparePush push;
    push.UserId = userId;
    TellPlayers(Opcode::DMMPreparePush, push);
}

void HideAndSeek::Play(double seconds) {
    auto isOwn = [&](const Player& player) { return bool(company_.Find(player.id)); };
    // No client's player is left to tell, so it ends without a result. This holds for an empty
    // players_, too.
    if (std::ranges::all_of(players_, isOwn))
        return End();
    auto isHidden = [](const auto& role) {
        return role.second.Identity == Hider && !IsFound(role.second);
    };
    auto seeks = [](const auto& role) { return role.second.Identity == Seeker; };
    // Checked before the time, so a last hider found just as it runs out still counts for the
    // seeker.
    if (std::ranges::none_of(roles_, isHidden))
        return Finish(Seeker);
    if (std::ranges::none_of(roles_, seeks) || (phase_ == Seeking && now_ > until_))
        return Finish(Hider);
    for (Companion& own : company_.People()) {
        auto role = roles_.find(own.id);
        // Walk comes last, so nobody moves who has been found, or while the phase is Counting. As
        // long as it returns true, the next decision waits.
        if (phase_ == Counting || role == roles_.end() || IsFound(role->second) ||
            own.Walk(seconds))
            continue;
        if (role->second.Identity == Hider)
            HideAway(own);
        else if (phase_ == Seeking)
            Search(own);
    }
}

void HideAndSeek::Finish(Identity winner) {
    Protos::DMMGameFinishPush push;
    push.Winner = winner;
    for (const auto& [id, user] : roles_)
        push.Users.push_back(user);
    TellPlayers(Opcode::DMMGameFinishPush, push);
    TellWatchersOfTheEnd<Protos::DMMPreparePush>(Opcode::DMMPreparePush);
    // This adds an empty role for one of them who had no seat. The message has its users by then,
    // and Begin clears roles_.
    for (Companion& own : company_.People())
        roles_[own.id].Identity == Seeker ? HoldBat(own, false) : Disguise(own, false);
    End();
}

// -- The server's own ------------------------------------------------------------------------------------------------

void HideAndSeek::Disguise(const Companion& own, bool on) {
    Protos::ShapeShiftSync shape;
    shape.Userid = own.id;
    shape.Propid = "0";
    shape.Args = on ? "1" : "0";
    Figures::Share(own.id, "PushShapeShift", shape.Serialize());
}

void HideAndSeek::HoldBat(const Companion& own, bool on) {
    Protos::HoldNodeGobjSync bat;
    bat.Userid = own.id;
    bat.Gobj = "hand_toy_baseballbat-3_12_2";
    bat.Mes = "Hand_R|-0.076,0.053,0.014|0,40,0|1,1,1";
    bat.State = on ? "1" : "0";
    Figures::SetState(own.id, "MoxPropUserSyncChange", bat.Serialize());
}

// Each in a corner of their own.
void HideAndSeek::HideAway(Companion& own) {
    if (roles_[own.id].IsHide)
        return;
    // The first call chooses a corner and sets out. Play calls again only after the walk; then
    // they disguise themselves and ask to hide, and Hide sets IsHide, which ends it.
    if (!hidingPlaces_.contains(own.id)) {
        const auto& corners = house_.Ends();
        // Each takes the corner after the last one's, and sought_ shifts the first from game to
        // game: with 10 corners and 3 in sought_, they get 3, 4, 5 and so on. Corners are shared
        // once more people hide than there are corners.
        Vector3 corner = corners[(hidingPlaces_.size() + sought_.size()) % corners.size()];
        hidingPlaces_.insert(own.id);
        return own.Go(house_.Way(own.place, corner));
    }
    Disguise(own, true);
    Rooms::Get().Act(own.id, Opcode::DMMHideRequest, Protos::DMMHideRequest());
}

// From corner to corner. Whoever hides near is seen now and then.
void HideAndSeek::Search(Companion& own) {
    constexpr float reach = 2.5f;
    if (now_ < own.rests)
        return;
    // Set before the choice is made, so strikes and walks alike start at least 1 to 2.5 s of the
    // game apart.
    own.rests = now_ + Random(10, 25) / 10.;
    for (const auto& [id, user] : roles_) {
        auto place = Rooms::Get().PlaceOf(id);
        if (user.Identity != Hider || IsFound(user) || !place ||
            Vector3::Distance(*place, own.place) > reach || Random(0, 2) == 0)
            continue;
        own.TurnTo(*place);
        own.Do("mox_attach_w");
        Protos::DMMAtkRequest request;
        request.Defender = id;
        request.Hit = request.Death = true;
        request.Damage = 100;
        // One strike ends the turn. With several in reach the order of their ids decides who is
        // tried first, not the distance.
        return Rooms::Get().Act(own.id, Opcode::DMMAtkRequest, request);
    }
    const auto& corners = house_.Ends();
    own.Go(house_.Way(own.place, corners[Random(0, int(corners.size()) - 1)]));
}
