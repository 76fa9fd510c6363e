/*
 * Draws the line anew in each late frame as a curve of eleven points that hangs between the tip
 * and the float. If either is gone, the points are cleared, so no old line stays in the air.
 */
#include "components/fishing/FishingLine.h"

#include "engine/draw/Polyline.h"

#include <algorithm>

DESCRIBE(FishingLine, Behaviour, FIELDS(rodio, fupiao))

constexpr int Pieces = 10;

void FishingLine::Created() {
    line_ = ThisNode().GetOrAdd<engine::Polyline>();
    line_->width = line_->endWidth = 0.008f;
}

void FishingLine::LateFrame() {
    if (!rodio || !fupiao) {
        line_->SetPoints({});
        return;
    }
    Vector3 from = rodio->Position(), way = fupiao->Position() - from;
    // Only the level distance counts: for a way of (1,-3,0) the sag is 0.1, and from 4 units on it
    // stays at 0.4.
    float sag = std::min(0.1f * Vector3(way.x, 0, way.z).Length(), 0.4f);
    std::vector<Vector3> points;
    for (int i = 0; i <= Pieces; ++i) {
        float part = float(i) / Pieces;
        // The curve is 0 at both ends and lowest halfway: at part 0.5 it is -4 * sag * 0.25, the
        // whole sag.
        points.push_back(from + way * part + Vector3::Up * (-4 * sag * part * (1 - part)));
    }
    line_->SetPoints(std::move(points));
}
