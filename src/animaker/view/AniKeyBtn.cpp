/*
 * Draws a timeline row with a round mark for each key that has room, and turns a tap into the
 * choice of a key or of a bare time. Both rest on KeysIn, which takes a range of ticks and gives
 * the key times in it, from the source that `part` selects. The timeline converts between ticks
 * and distances from the row's left edge, and its `moved` has the row drawn again. Until Init has
 * run, drawing and taps do nothing.
 */
#include "animaker/view/AniKeyBtn.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/MakerTimeline.h"
#include "animaker/view/UIAnimationMaker.h"
#include "engine/gfx/Paint.h"
#include "engine/ui/Theme.h"

DESCRIBE(AniKeyBtn, Visual, FIELDS(part))

constexpr float Mark = 28, Chosen = 36;

void AniKeyBtn::Init(const Ref<UIAnimationMaker>& view, const Ref<MakerTimeline>& timeline) {
    view_ = view;
    timeline_ = timeline;
    timeline->moved.Add({this, &AniKeyBtn::SetDirty});
}

// Finds the first key by binary search, so the keys must be sorted by time. Both ends of the range
// count.
template <class Keys>
static void Take(std::vector<int>& times, const Keys& keys, double from, double to) {
    auto first = std::lower_bound(keys.begin(), keys.end(), from,
                                  [](const auto& key, double time) { return key.time < time; });
    for (; first != keys.end() && first->time <= to; ++first)
        times.push_back(first->time);
}

std::vector<int> AniKeyBtn::KeysIn(double from, double to) const {
    std::vector<int> times;
    if (part == EAniBodyPart::Camera) {
        Take(times, view_->Stage()->camera->cameraKeys, from, to);
    } else if (part == EAniBodyPart::Face) {
        if (auto avatar = view_->Avatar())
            Take(times, avatar->faceShapesDatas, from, to);
    } else {
        // The range may reach beyond the table on both sides. With 8 ticks in it, -3.5 to 10.2
        // becomes 0 to 7; a start of 2.3 becomes 3.
        const int last = std::min(int(to), view_->Keys().Count() - 1);
        for (int tick = std::max(int(std::ceil(from)), 0); tick <= last; ++tick)
            if (view_->Keys().Has(tick, part))
                times.push_back(tick);
    }
    return times;
}

void AniKeyBtn::Draw(engine::Paint& paint) {
    if (!view_ || !view_->Stage())
        return;
    const Rect area = Area();
    const auto& colours = engine::Theme::Current().colours;
    const float middle = area.y + area.height / 2;
    if (auto avatar = view_->Avatar(); avatar && part != EAniBodyPart::Camera &&
                                       view_->Style() == EUIAnimationMakerStyple::Senior) {
        // The moves that they belong to
        constexpr float Behind = 0.5f;
        // Clips follow each other from tick 0: spans of 30 and 20 cover 0 to 30 and 30 to 50.
        // Those out of sight are counted too, so that a clip keeps its position and colour when
        // the row scrolls.
        int start = 0, index = 0;
        for (const auto& clip : avatar->aniPicMgr->MItemDataList()) {
            const float from = std::max(timeline_->XOf(start), 0.0f);
            const float to = std::min(timeline_->XOf(start += clip->Span()), area.width);
            const engine::Fill fill = engine::Theme::Current().MoodOf(index++);
            if (to > from)
                paint.Add({.area = {area.x + from, area.y, to - from, area.height},
                           .colour = fill.top.WithAlpha(Behind)});
        }
    }
    // Wider than the row on both sides, so that a mark whose middle is just outside still shows
    // its edge.
    const auto keys = KeysIn(timeline_->TickAt(-Chosen), timeline_->TickAt(area.width + Chosen));
    if (part == EAniBodyPart::Camera && !view_->Stage()->camera->cameraKeys.empty()) {
        const auto& all = view_->Stage()->camera->cameraKeys;
        // The bar joins the first and the last camera key, cut to the row, even when neither is in
        // sight.
        const float from = std::max(timeline_->XOf(all.begin()->time), 0.0f);
        const float to = std::min(timeline_->XOf(all.LastTime()), area.width);
        if (to > from)
            paint.Add({.area = {area.x + from, middle - 3, to - from, 6},
                       .colour = colours["warning"].WithAlpha(0.5f)});
    }
    const HasChooseAniBtn* chosen = view_->Chosen();
    constexpr float Apart = 6; // where there is a key in every tick, they would lie on each other
    float last = -1e9f;
    for (int time : keys) {
        const float x = timeline_->XOf(time);
        const bool isChosen = chosen && chosen->time == time && chosen->Has(part);
        // The distance is taken from the last mark drawn, not from the last key: of keys at 0, 2,
        // 4 and 6, those at 0 and 6 are drawn. The chosen one is drawn however close it is.
        if (x - last < Apart && !isChosen)
            continue;
        last = x;
        const float size = isChosen ? Chosen : Mark;
        paint.Add({.area = {area.x + x - size / 2, middle - size / 2, size, size},
                   .colour = colours[isChosen ? "success" : "warning"],
                   .radii = size / 2});
    }
}

void AniKeyBtn::OnPointerClick(const engine::PointerEvent& event) {
    if (!view_ || !view_->Stage())
        return;
    constexpr float Reach = 48;
    const float x = event.PositionIn(ThisNode()).x - Area().x;
    // Stays the tick under the finger if no key is within reach.
    int nearest = int(std::floor(timeline_->TickAt(x)));
    bool hasKey = false;
    float least = Reach;
    // Times come in rising order and only a smaller distance wins, so of two equally near keys the
    // earlier is chosen.
    for (int time : KeysIn(timeline_->TickAt(x - Reach), timeline_->TickAt(x + Reach)))
        if (const float away = std::abs(timeline_->XOf(time) - x); away < least) {
            least = away;
            nearest = time;
            hasKey = true;
        }
    view_->ChooseKeyChange(std::max(nearest, 0), part, hasKey);
}
