/*
 * Works out anew on each call, from the registered finders, which places are open; no list of open
 * places is stored. Asking and leaving are chains of callbacks: each place is handed the next
 * step, and one that never calls it ends the chain there. LeaveFirst joins the two, so leaving
 * starts only after the asking has run through.
 */
#include "room/Whereabouts.h"

#include <algorithm>
#include <ranges>

using Places = std::vector<Ref<Whereabouts>>;

static std::vector<Whereabouts::Finder>& Finders() {
    static std::vector<Whereabouts::Finder> finders;
    return finders;
}

void Whereabouts::Register(Finder finder) {
    if (std::ranges::find(Finders(), finder) == Finders().end())
        Finders().push_back(finder);
}

static Places All(const Whereabouts* but) {
    Places places;
    // Backwards, so that what was registered last is asked, left and found first.
    for (auto find : Finders() | std::views::reverse)
        if (auto place = find(); place && place.Get() != but)
            places.push_back(place);
    return places;
}

Ref<Whereabouts> Whereabouts::Current() {
    for (const auto& place : All(nullptr))
        if (place->IsPlace())
            return place;
    return {};
}

bool Whereabouts::IsOnly(const Whereabouts& place) { return All(&place).empty(); }
bool Whereabouts::IsNowhere() { return All(nullptr).empty(); }

// Asks only those that are still open: one may close another, as a post closes the page of its photo.
static void AskEach(Places places, const Callback<>& then) {
    if (places.empty())
        return then();
    auto place = places.front();
    places.erase(places.begin());
    auto next = [=] { AskEach(places, then); };
    std::ranges::count(All(nullptr), place) > 0 ? place->Ask(next) : next();
}

// Looks anew each time, as one may close another.
void Whereabouts::LeaveAll(const Callback<>& then, const Whereabouts* but) {
    auto places = All(but);
    if (places.empty())
        return then();
    // A place must be gone from its finder when it calls back, or this would pick the same one
    // again without end.
    places.front()->Leave([=] { LeaveAll(then, but); });
}

void Whereabouts::AskFirst(const Callback<>& then) { AskEach(All(nullptr), then); }

void Whereabouts::LeaveFirst(const Callback<>& then, const Whereabouts* but) {
    AskFirst([=] { LeaveAll(then, but); });
}
