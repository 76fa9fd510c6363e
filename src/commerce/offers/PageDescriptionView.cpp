/*
 * Fills a bubble, places it beside an element and fades it in and out. The view passes the data on
 * to UIPageDescription, which remembers the element in mCurRect and runs its three phases one
 * after another through t1. Meanwhile PerFrame watches the element and ends the bubble early if it
 * moves or disappears.
 */
#include "commerce/offers/PageDescriptionView.h"

#include "assets/cache/ResourceUtility.h"
#include "commerce/offers/PageDescriptionController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/layout/Layout.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(UIPageDescription, Behaviour, FIELDS(mPop, mposImg, micon, mtitle, mdes))
DESCRIBE(PageDescriptionView, brask::uikit::BaseView)

void PageDescriptionView::ShowAllList(const PageDescriptionData& about) {
    // Hide switches this node off without closing the view, so each showing has to switch it on
    // again.
    Frame()->SetActive(true);
    Frame()->Get<UIPageDescription>()->ShowAllList(about);
}

// A repeat for the same element returns before EnterFun, so it doesn't prolong the bubble.
// mCurRect must be set before SetShow, because the placing reads it.
void UIPageDescription::ShowAllList(const PageDescriptionData& about) {
    if (!about.moushRect || about.moushRect == mCurRect)
        return;
    mCurRect = about.moushRect;
    SetShow(about);
    EnterFun();
}

// -- Its place -------------------------------------------------------------------------------------------------------

void UIPageDescription::SetShow(const PageDescriptionData& about) {
    ShowTranslated(mtitle, about.title);
    ShowTranslated(mdes, about.des);
    const bool isFile = about.icon.contains('.'); // money has a picture of the client's own
    VantaClient::ResourceUtility::SetWebIcon(micon, isFile ? about.icon : "");
    if (!isFile && !about.icon.empty())
        VantaClient::ResourceUtility::SetIcon(micon, about.icon);
    // The new texts can change the bubble's size, so the layout is brought up to date before any
    // area is measured.
    engine::RebuildLayout(ThisNode());
    const engine::Rect plane = ThisNode().Rectangle().Area();
    const engine::Rect element = mCurRect->Rectangle().AreaIn(ThisNode());
    const Vector2 at = Place();
    mposImg->Rectangle().SetAnchoredPosition(at);
    mPop->Rectangle().SetAnchoredPosition(PlaneWidthHeight({plane.width, plane.height},
                                                           {element.width, element.height},
                                                           mPop->Rectangle().Size(), at));
}

// Of what it is about, from the middle.
Vector2 UIPageDescription::Place() const {
    return mCurRect->Rectangle().AreaIn(ThisNode()).Centre() -
           ThisNode().Rectangle().Area().Centre();
}

// Both results are centres. With a plane of 1000 x 600, an element of 100 x 100 at (200, 250) and
// a bubble of 300 x 200, away is (200, 150) and room is (350, 200). As 200 + 200 < 500, x becomes
// 0 and y is clamped to 200: the bubble ends where the element begins.
Vector2 UIPageDescription::PlaneWidthHeight(Vector2 plane, Vector2 element, Vector2 bubble,
                                            Vector2 at) {
    const Vector2 away = (element + bubble) / 2, room = (plane - bubble) / 2;
    auto inside = [](float place, float room) {
        return room > 0 ? std::clamp(place, -room, room) : 0;
    };
    if (std::abs(at.x) + away.x < plane.x / 2)
        return {at.x > 0 ? at.x - away.x : at.x + away.x, inside(at.y, room.y)};
    // Reached when the element is too near the left or right edge, or too wide. If this fails as
    // well, the bubble goes to the middle.
    if (std::abs(at.y) + away.y < plane.y / 2)
        return {inside(at.x, room.x), at.y > 0 ? at.y - away.y : at.y + away.y};
    return {};
}

// -- It comes, stays and goes ----------------------------------------------------------------------------------------

void UIPageDescription::PerFrame() {
    // The dot was put at Place() when the bubble opened, so the distance between them is how far
    // the element has moved since. Shifts below 8 units are tolerated.
    constexpr float Near = 8;
    const bool isThere = mCurRect && mCurRect->IsActive(); // its page may have closed, or scrolled
    if (t1.IsRunning() &&
        !(isThere && (Place() - mposImg->Rectangle().AnchoredPosition()).Length() < Near))
        Hide();
}

// A bubble for another element may still be running, so its phase is stopped first. The phases
// take 0.3, 2.5 and 0.2 seconds, and each is stored in t1 so that PerFrame and Hide deal with
// whichever is running.
void UIPageDescription::EnterFun() {
    t1.Kill();
    auto group = Get<engine::CanvasGroup>();
    group->SetAlpha(0);
    t1 = engine::StartTween(this, 0.3f, [group](float t) { group->SetAlpha(t); })
             .SetEase(engine::Ease::InCirc)
             .OnComplete({this, [this] {
                              t1 = engine::StartTween(this, 2.5f, [](float) {
                                   }).OnComplete({this, &UIPageDescription::ExitFun});
                          }});
}

void UIPageDescription::ExitFun() {
    auto group = Get<engine::CanvasGroup>();
    t1 = engine::StartTween(this, 0.2f, [group](float t) { group->SetAlpha(1 - t); })
             .SetEase(engine::Ease::InCirc)
             .OnComplete({this, &UIPageDescription::Hide});
}

// Forgetting the element lets the same one open the bubble again.
void UIPageDescription::Hide() {
    t1.Kill();
    mCurRect = nullptr;
    ThisNode().SetActive(false);
}
