/*
 * Remembers where the node has been and draws a band through those places. LateFrame ages them,
 * drops the old ones, adds new ones and renews the bounds; AddTo builds the band anew for each
 * list, because it turns towards that view's eye.
 */
#include "engine/draw/Trail.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Ribbon.h"
#include "engine/scene/Clock.h"

#include <cmath>

namespace engine {

DESCRIBE(Trail, Renderer, FIELDS(seconds, width, endWidth, step, colours, grows), METHODS(Clear))

Trail::~Trail() = default;

void Trail::Created() {
    Renderer::Created();
    SetCastsShadows(false);
    if (!GetMaterial())
        SetMaterial(SoftBand());
}

void Trail::Enabled() {
    Renderer::Enabled();
    // Otherwise the band would stretch from where the node was when it was last enabled.
    Clear();
}

void Trail::Clear() {
    places_.clear();
    bounds_ = {};
}

void Trail::LateFrame() {
    for (Place& place : places_)
        place.age += Clock::FrameTime();
    std::erase_if(places_, [&](const Place& place) { return place.age > seconds; });
    Vector3 now = ThisNode().Position();
    if (grows && (places_.empty() || Vector3::Distance(places_.back().at, now) >= step))
        places_.push_back({now, 0});
    bounds_ = {};
    for (const Place& place : places_)
        bounds_.Add(place.at);
    if (!places_.empty()) {
        bounds_.Add(now);
        bounds_ = bounds_.Grown(std::max(width, endWidth));
    }
}

void Trail::AddTo(DrawList& list) {
    std::vector<Place> places = places_;
    // The node's present position closes the gap of up to one step since the last place.
    if (grows)
        places.push_back({ThisNode().Position(), 0});
    if (places.size() < 2)
        return;
    Ribbon& ribbon = Ribbon::Scratch();
    ribbon.Clear();
    for (std::size_t i = 0; i < places.size(); ++i) {
        // From the place before to the place after, so that bends are even; the two ends use their
        // one neighbour.
        Vector3 way = places[std::min(i + 1, places.size() - 1)].at - places[i ? i - 1 : 0].at;
        Vector3 side = Vector3::Cross(way, places[i].at - list.View().eye).Normalised();
        // With 2 seconds, an age of 0.5 gives 0.25: a width from 0.2 to 0 is then 0.15.
        float part = std::min(places[i].age / std::max(seconds, 0.001f), 1.0f);
        side *= std::lerp(width, endWidth, part) / 2;
        ribbon.AddEdge(places[i].at + side, places[i].at - side, part, ColourAt(colours, part),
                       i == 0);
    }
    ribbon.WriteTo(buffer_);
    // The edges are already in the world's space.
    SetPlace({});
    list.Add(*this, {.buffer = buffer_.get(), .count = buffer_->IndexCount()});
}

} // namespace engine
