/*
 * Keeps one stop callback per world and calls the former one when a different one takes its place.
 */
#include "ui/widgets/HeardAlone.h"

static PerWorld<Callback<>> last;

void HeardAlone::Begin(const Callback<>& stop) {
    if (auto before = std::exchange(*last, stop); before != stop)
        before();
}
