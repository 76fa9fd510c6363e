/*
 * Keeps a time for each pane at which it gives way, and settles who stayed up longest. Drop sets
 * that time, and Move reads it to let the server's own companions step on, leave or fall through
 * panes. Tick remembers who was up there, so that PointsOf still has an answer when nobody is
 * left.
 */
#include "localserver/games/stages/HoneycombStage.h"

#include "localserver/games/PartyMatch.h"

#include <algorithm>
#include <cmath>

static constexpr float across = 2.2f,
                       storey = 1; // metres: to the next pane, and far less than to the next layer

HoneycombStage::HoneycombStage(PartyMatch& match, const std::string& roomId)
    : PartyStage(match, roomId) {
    for (const auto& pane : scene_.Tagged("fengchao"))
        panes_.push_back({pane.guid, pane.place});
}

// The comparison yields 1 or 0: several people play until one is left, somebody alone until they
// fall, too.
bool HoneycombStage::IsDecided() const { return CountPlaying() <= (people.size() > 1); }

static float Beside(Vector3 a, Vector3 b) { return std::hypot(a.x - b.x, a.z - b.z); }

const HoneycombStage::Pane* HoneycombStage::Below(Vector3 place) const {
    auto far = [&](const Pane& pane) {
        // Panes of other layers count as 2.2 away, beyond the 1.1 accepted below, so they are
        // never the answer. Panes that are gone may be; callers look at `gone` themselves.
        return std::abs(pane.place.y - place.y) < storey ? Beside(pane.place, place) : across;
    };
    auto nearest = std::ranges::min_element(panes_, {}, far);
    return nearest == panes_.end() || far(*nearest) > across / 2 ? nullptr : &*nearest;
}

// Not on the place where all begin.
bool HoneycombStage::IsUpThere(const Contestant& who) const {
    auto place = Rooms::Get().PlaceOf(who.id);
    constexpr float edge = 1.6f;
    bool isAmongThem = place && std::ranges::any_of(panes_, [&](const Pane& pane) {
                           return Beside(pane.place, *place) < edge;
                       });
    return who.state == Contestant::Plays && isAmongThem;
}

void HoneycombStage::Tick() {
    std::set<std::string> there;
    for (const Contestant& who : people)
        if (IsUpThere(who))
            there.insert(who.id);
    // An empty look mustn't replace the last one: if two were up there and both have fallen by the
    // next Tick, both get the points.
    if (!there.empty())
        last_ = there;
}

// Somebody may have fallen since the last look, which ended it for the one who is left.
std::uint32_t HoneycombStage::PointsOf(const Contestant& who) const {
    auto isUp = [this](const Contestant& one) { return IsUpThere(one); };
    const bool isIt = std::ranges::any_of(people, isUp) ? isUp(who) : last_.contains(who.id);
    return isIt ? 10 : 0;
}

void HoneycombStage::Drop(const std::string& guid) {
    constexpr double second = 1;
    auto pane = std::ranges::find(panes_, guid, &Pane::guid);
    // A second step on a pane mustn't put off its end.
    if (pane == panes_.end() || pane->gone > 0)
        return;
    pane->gone = match_.Now() + second;
    Protos::EStageCellDropPush push;
    push.CellId = guid;
    match_.TellAll(Rooms::Opcode::EStageCellDropPush, push);
}

void HoneycombStage::Move(Companion& own, Contestant&, double seconds) {
    double& begins = begins_[own.id];
    if (begins == 0)
        begins = match_.Now() + Random(0, 120) / 10.;
    if (match_.Now() < begins)
        return;
    bool isUnderWay = own.Walk(seconds);
    const Pane* pane = Below(own.place);
    if (pane && pane->gone == 0) {
        Protos::EStageCellDropNotify notice;
        notice.CellId = pane->guid;
        Rooms::Get().Act(own.id, Rooms::Opcode::EStageCellDropNotify, notice);
    } else if (pane && pane->gone < match_.Now()) {
        constexpr float layer = 3.6f;
        Vector3 lower = own.place - Vector3(0, layer, 0);
        own.Stand(lower, 180);
        const Pane* caught = Below(lower);
        // An untouched pane has 0, which is also less than now, so `gone > 0` has to be asked,
        // too.
        if (!caught || (caught->gone > 0 && caught->gone < match_.Now()))
            Fall(own);
        return;
    }
    if (isUnderWay)
        return;
    std::vector<Vector3> next;
    for (const Pane& other : panes_)
        if (other.gone == 0 && &other != pane && std::abs(other.place.y - own.place.y) < storey &&
            (!pane || Beside(other.place, own.place) < across))
            next.push_back(other.place);
    std::ranges::sort(next, {}, [&](Vector3 place) { return Beside(place, own.place); });
    // One of the nearest three, or of fewer if there aren't as many. With none, they stay until
    // the pane gives way.
    if (!next.empty())
        own.Go({next[Random(0, std::min(int(next.size()), 3) - 1)]});
}
