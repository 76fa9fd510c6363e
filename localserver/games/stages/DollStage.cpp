/*
 * Switches between watching and looking away at random intervals and moves the server's own
 * companions to match. Tick sets isWatching_ and turned_; Move reads both to let a companion run,
 * stop or fall.
 */
#include "localserver/games/stages/DollStage.h"

#include "localserver/games/PartyMatch.h"

void DollStage::Tick() {
    if (match_.Now() < turns_)
        return;
    enum { Watches = 1, LooksAway };
    isWatching_ = turns_ > 0 && !isWatching_;
    // Read before turns_ gets its new value below.
    bool isFirst = turns_ == 0;
    turned_ = match_.Now();
    turns_ = turned_ + (isWatching_ ? Random(20, 30) : Random(25, 45)) / 10.;
    if (isFirst) // she already stands like that
        return;
    Protos::EStageNpcLookBackPush push;
    push.LookBack = isWatching_ ? Watches : LooksAway;
    match_.TellAll(Rooms::Opcode::EStageNpcLookBackPush, push);
}

void DollStage::Move(Companion& own, Contestant& who, double seconds) {
    constexpr double turning = 0.5, startled = 0.2, toolate = 0.8; // seconds
    Vector3 goal = scene_.ZoneOf("Winpoint");
    if (isWatching_) {
        // Drawn once per turn, as rests is later than turned_ afterwards. With 0.2 they stand
        // before the limit of 0.5 seconds; with 0.8, one time in ten, they still walk beyond it
        // and fall.
        if (own.rests < turned_) // each time some of them are too slow
            own.rests = turned_ + (Random(0, 9) == 0 ? toolate : startled);
        if (match_.Now() > own.rests)
            return own.Do("idle");
        own.Walk(seconds);
        if (match_.Now() > turned_ + turning) {
            own.Do("think");
            Fall(own);
        }
        return;
    }
    const float row = who.seat > 4 ? -0.4f : 0.4f; // two of them have the same way
    own.Go({{own.place.x, goal.y, goal.z + row}});
    if (own.Walk(seconds))
        return;
    own.Do("hurray");
    Cross(own);
}
