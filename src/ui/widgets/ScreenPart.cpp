/*
 * Keeps signs, speech and panels from covering each other on the screen. Enabled parts stand in a
 * list per world; Over says what place in the world a part hangs over, SpareFace which heads to
 * keep free. Late in the frame PlaceAll lets each part Look where its place is seen, sorts them
 * and lets them Settle in turn, each around the areas taken before it. Hang and WayFor find the
 * place of those that follow the world; a part that may go and finds none is put away.
 */
#include "ui/widgets/ScreenPart.h"

#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"

#include <algorithm>

DESCRIBE(ScreenPart, Behaviour, FIELDS(rank))

using engine::Canvas, engine::CanvasGroup;
using Rank = ScreenRank;

struct ScreenParts {
    // After the camera.
    ScreenParts() { engine::OnStage(engine::Stage::Late, {&ScreenPart::PlaceAll}); }

    // Plain pointers: Enabled adds a part and Disabled takes it out.
    std::vector<ScreenPart*> all;
    // In this frame.
    std::vector<Vector3> heads;
    std::vector<Rect> taken;
};
static PerWorld<ScreenParts> parts;

void ScreenPart::Enabled() { parts->all.push_back(this); }
void ScreenPart::Disabled() {
    std::erase(parts->all, this);
    // When it comes back, it stands at its place at once instead of gliding from the old one.
    isSeen_ = false;
}

void ScreenPart::Over(const std::optional<Vector3>& place, float higher) {
    // Stays set: without a place the part counts as out of view, not as fixed to the page.
    follows_ = true;
    over_ = place;
    higher_ = higher;
}

// Holds for one PlaceAll, so it has to be told anew for each frame.
void ScreenPart::SpareFace(Vector3 topOfHead) { parts->heads.push_back(topOfHead); }

static void AddFaces(std::span<const Vector3> heads, std::vector<Rect>& taken) {
    constexpr float Radius = 0.38f, Known = 8; // metres
    const auto camera = engine::Camera::Main();
    for (Vector3 top : heads) {
        if (!camera || Vector3::Distance(camera->ThisNode().Position(), top) > Known)
            continue;
        // Measured along the camera's right, so the width is right from whichever side the head is
        // seen.
        const Vector3 side = camera->ThisNode().Right() * Radius,
                      left = camera->WorldToScreen(top - side);
        const float width = camera->WorldToScreen(top + side).x - left.x;
        // A square that hangs down from the top of the head: with left at 100, 500 and a width of
        // 60 it starts at 100, 440. Heads behind the camera are left out.
        if (left.z > 0)
            taken.push_back({left.x, left.y - width, width, width});
    }
}

// Parts with a fixed place on a page keep off other ranks only. Of those that hang over the world, nearer ones come
// first.
void ScreenPart::PlaceAll() {
    auto& [all, heads, taken] = *parts;
    // A round of its own, as the sort needs the distances of all parts.
    for (ScreenPart* part : all)
        part->Look();
    // The pointer settles ties, so parts equally far away keep their order from frame to frame.
    std::ranges::sort(
        all, {}, [](const ScreenPart* part) { return std::tuple(part->rank, part->far_, part); });
    taken.clear();
    std::size_t before = 0; // how many places other ranks have taken
    for (std::size_t i = 0; i < all.size(); ++i) {
        // Faces enter once, before the first part from Sign on; lower ranks are placed without
        // regard to them.
        if (all[i]->rank >= Rank::Sign)
            AddFaces(std::exchange(heads, {}), taken);
        // After the faces, so that a rank beginning here counts them among the others. If two
        // parts of the rank before took places, before becomes 2.
        if (i > 0 && all[i]->rank != all[i - 1]->rank)
            before = taken.size();
        // Made anew for each part, as push_back may move the areas in memory.
        const std::span others(taken);
        if (auto area = all[i]->Settle(all[i]->follows_ ? others : others.first(before)))
            taken.push_back(*area);
    }
    // Without a part from Sign on nobody has taken the heads, and they would pile up.
    heads.clear();
}

void ScreenPart::Look() {
    constexpr float Highest = 1.2f; // near heads reach above the screen
    constexpr float Clearly = 0.3f; // two side by side would change places with every breath
    const auto camera = follows_ && over_ ? engine::Camera::Main() : nullptr;
    // The -1 stands for "behind the camera", so parts without a place or camera are out of view.
    const Vector3 seen = camera ? camera->WorldToViewport(*over_) : Vector3(0, 0, -1);
    isInView_ = seen.z > 0 && seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < Highest;
    if (!isInView_)
        return;
    pixel_ = Vector2(camera->WorldToScreen(*over_));
    const float far = Vector3::Distance(camera->ThisNode().Position(), *over_);
    // With 5 metres kept, 5.2 changes nothing and 5.4 is taken over.
    if (std::abs(far - far_) > Clearly)
        far_ = far;
}

static bool IsFree(const Rect& area, std::span<const Rect> others) {
    return std::ranges::none_of(others, [&](const Rect& one) { return one.Overlaps(area); });
}
static Rect Within(Rect area, const Rect& screen) {
    // On a screen from 0 to 1000, an area 200 wide at 900 goes to 800. One wider than the screen
    // starts at its left edge, as the max comes last.
    area.x = std::max(std::min(area.x, screen.Right() - area.width), screen.x);
    area.y = std::max(std::min(area.y, screen.Top() - area.height), screen.y);
    return area;
}
static bool IsHeld(const Node& node) {
    return std::ranges::any_of(engine::Pointers::Down(), [&](const auto& finger) {
        return finger.on && finger.on->IsUnder(node);
    });
}

// Cards and panels don't make room: on a page they are not put away for others, and over the world
// they get no way aside.
static bool Stays(Rank rank) { return rank == Rank::Card || rank == Rank::Panel; }

// Returns the area that later parts must keep off, or none if this one takes no room.
std::optional<Rect> ScreenPart::Settle(std::span<const Rect> others) {
    const Ref<Node> layer = ThisNode().Parent();
    if (!layer || !Canvas::Of(*layer))
        return {};
    const bool mayGo = follows_ || !Stays(rank);
    // A group is added just where the part may be put away; otherwise one is merely read.
    const auto group = mayGo ? ThisNode().GetOrAdd<CanvasGroup>() : Get<CanvasGroup>();
    const Rect now = Canvas::InPixels(ThisNode());
    // Empty or faded-out parts, or those in a faded-out layer, hold no place.
    const bool isWanted = now.width > 0 && now.height > 0 && (!group || group->Alpha() > 0) &&
                          CanvasGroup::At(*layer).alpha > 0;
    std::optional<Rect> place;
    if (follows_)
        place = isWanted && isInView_ ? Hang(now, others) : std::nullopt;
    else if (!mayGo || IsFree(now, others))
        place = now;
    isSeen_ = place.has_value();
    if (mayGo)
        group->SetAway(!place);
    // A fixed part may have a place though it isn't wanted; it must not block others then.
    return isWanted ? place : std::nullopt;
}

std::optional<Rect> ScreenPart::Hang(const Rect& now, std::span<const Rect> others) {
    constexpr float Pace = 12;
    constexpr float Rounding = 0.02f; // a picture that stays the same isn't drawn anew
    Node& node = ThisNode();
    if (isSeen_ && IsHeld(node))
        return now; // a held part doesn't slip away under the finger
    const Node& layer = *node.Parent();
    // The pixel where the node's own zero point is now; the difference to pixel_ moves the whole
    // area.
    const Vector2 origin = Canvas::ToPixel(node, {});
    const Vector2 higher(0, higher_ * Canvas::Of(node)->PixelsPerUnit());
    const Rect at = Within(now.Moved(pixel_ + higher - origin), Canvas::InPixels(layer));
    const auto way = Stays(rank) ? std::optional(Vector2()) : WayFor(at, others);
    if (!way)
        return {};
    way_ = *way;
    // At 60 frames a second it goes a fifth of the remaining way per frame. The limit of 1 keeps a
    // long frame from overshooting, and a part that just appears starts at its goal.
    gone_ = isSeen_ ? engine::Mix(gone_, way_, std::min(Pace * Clock::FrameTime(), 1.f)) : way_;
    // Moves the origin by as much as the area's low corner has to move.
    const Vector2 place = Canvas::ToLocal(layer, origin + at.Low() + gone_ - now.Low());
    aside_ = place.x - Canvas::ToLocal(layer, pixel_).x;
    if ((place - Vector2(node.LocalPosition())).Length() > Rounding)
        node.SetLocalPosition(Vector3(place));
    // The goal, not the place on the way there, so that others arrange themselves for the end.
    return at.Moved(way_);
}

// A part that has made room comes back only to a place with some to spare, or it would go to and fro while somebody
// breathes.
std::optional<Vector2> ScreenPart::WayFor(const Rect& at, std::span<const Rect> others) const {
    const float unit = Canvas::Of(ThisNode())->PixelsPerUnit(), apart = 12 * unit;
    const bool isAtHome = isSeen_ && way_ == Vector2();
    // At home it is enough not to overlap; to come home, 12 units must be free all around.
    if (IsFree(isAtHome ? at : at.Grown(apart), others))
        return Vector2();
    const Rect screen = Canvas::InPixels(*ThisNode().Parent());
    auto fits = [&](Vector2 way, float air) {
        const Rect there = at.Moved(way);
        // Unchanged by Within means wholly on the screen.
        return Within(there, screen) == there && IsFree(there.Grown(air), others);
    };
    // Keeps its last way as long as nothing overlaps it there, even if a shorter one has opened.
    if (isSeen_ && !isAtHome && fits(way_, 0))
        return way_;
    // How far a part may move: further away nobody would know whose sign it is, and names would hang over others. What
    // people say has their name in it.
    const float reach = rank == Rank::Speech ? screen.width + screen.height
                        : rank == Rank::Sign ? 400 * unit
                                             : 96 * unit;
    std::vector<float> across{0}, up{0};
    for (const Rect& one : others)
        if (one.Overlaps(at.Grown(reach))) {
            // The ways that put it a gap to either side: from 100–200 beside 150–250 with a gap of
            // 12, they are -62 and 162.
            across.insert(across.end(), {one.x - apart - at.Right(), one.Right() + apart - at.x});
            up.insert(up.end(), {one.y - apart - at.Top(), one.Top() + apart - at.y});
        }
    std::optional<Vector2> nearest;
    // Starting with the reach also rules out ways as long as that or longer.
    float shortest = reach;
    for (float x : across)
        for (float y : up)
            if (const Vector2 way(x, y); way.Length() < shortest && fits(way, apart / 2)) {
                nearest = way;
                shortest = way.Length();
            }
    // None if nothing fits, and Settle then puts the part away.
    return nearest;
}
