/*
 * Shows a written text, either flying across the page or as a line of a list; both fill their
 * parts through the same Show. A flight starts at the right edge at a random height, moves left by
 * a tween and switches the node off at its end. That switch is what GetEnable reports, so a
 * finished fly can be started again.
 */
#include "games/spacewolf/meeting/SKInuptFly.h"

#include "engine/layout/Layout.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/spacewolf/meeting/SKInputTalkCtr.h"
#include "games/spacewolf/panels/SKTipUserItem.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(SKInuptFly, Behaviour, FIELDS(userItem, contenttext))
DESCRIBE(SKInputInfoItem, Behaviour, FIELDS(userItem, contenttext))

static void Show(const SKInputData& data, SKTipUserItem& user, engine::Label& text) {
    user.SetInfo(data.url, data.sit, "");
    text.SetText(engine::PeersText(data.value));
}

void SKInputInfoItem::StartInfo(const Shared<SKInputData>& data) {
    Show(*data, *userItem, *contenttext);
}

void SKInuptFly::StartInfo(const Shared<SKInputData>& data) {
    SetActive(true);
    Show(*data, *userItem, *contenttext);
    engine::RebuildLayout(ThisNode()); // how far it has to fly
    constexpr int Lowest = 200, Highest = 800;
    constexpr float Seconds = 8, Beyond = 200;
    auto& place = ThisNode().Rectangle(); // held by its left end at the page's right edge
    // At most 30 heights are tried. The last is taken even if it lies on another text, so a
    // crowded page can't hold up the loop.
    int tries = 30;
    do {
        place.SetAnchoredPosition({0, float(GameTool::GetRandomInt(Lowest, Highest))});
    } while (--tries > 0 && LiesOnAnother());
    const Vector2 from = place.AnchoredPosition();
    // It must cross the page and its own width. On a page 1000 wide, a text of 350 flies 1350, and
    // one of 120 flies 1200, because Beyond is the least that is added.
    const float far = ThisNode().Parent()->Rectangle().Width() + std::max(Beyond, place.Width());
    tween = engine::StartTween(&ThisNode(), Seconds, [&place, from, far](float t) {
        place.SetAnchoredPosition({from.x - far * t, from.y});
    });
    tween.OnComplete({this, [this] { SetActive(false); }});
}

// After a lost link several texts of one person may come at once.
bool SKInuptFly::LiesOnAnother() const {
    const Node& page = *ThisNode().Parent();
    const auto area = ThisNode().Rectangle().AreaIn(page);
    return std::ranges::any_of(page.GetAllBelow<SKInuptFly>(), [&](const auto& other) {
        // Without leaving itself out, it would overlap its own area and no height would do.
        return other.Get() != this && other->ThisNode().Rectangle().AreaIn(page).Overlaps(area);
    });
}

void SKInuptFly::SetActive(bool show) {
    // A fly can be stopped or started anew in mid-flight; the old tween must not go on moving it.
    tween.Kill();
    ThisNode().SetActive(show);
}
