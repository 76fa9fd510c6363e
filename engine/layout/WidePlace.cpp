/*
 * Keeps a second place for the node and exchanges it with the rectangle's current one whenever the
 * screen turns between wide and not wide. The fields hold whichever place is out of use, so
 * changes made to the node in one position survive until the screen turns back. Follow runs when
 * the behaviour is enabled and again in each LateFrame.
 */
#include "engine/layout/WidePlace.h"

#include "engine/base/Type.h"
#include "engine/device/Device.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(WidePlace, Behaviour,
         FIELDS(anchorMin_, anchorMax_, pivot_, anchoredPosition_, sizeDelta_, width_, height_,
                isWide_))

WidePlace::WidePlace() { ThisNode().AddRectangle(); }
void WidePlace::Enabled() { Follow(); }
void WidePlace::LateFrame() { Follow(); }

void WidePlace::Take() {
    const Rectangle& rectangle = ThisNode().Rectangle();
    anchorMin_ = rectangle.AnchorMin();
    anchorMax_ = rectangle.AnchorMax();
    pivot_ = rectangle.Pivot();
    anchoredPosition_ = rectangle.AnchoredPosition();
    sizeDelta_ = rectangle.SizeDelta();
    auto fitter = Get<SizeFitter>();
    width_ = fitter ? fitter->Width() : Fit::Free;
    height_ = fitter ? fitter->Height() : Fit::Free;
}

void WidePlace::Follow() {
    Vector2 screen = Device::ScreenSize();
    // A square screen counts as not wide.
    if ((screen.x > screen.y) == isWide_)
        return;
    isWide_ = !isWide_;
    // Copied out first, since Take overwrites these fields with the place that is being left.
    Vector2 anchorMin = anchorMin_, anchorMax = anchorMax_, pivot = pivot_;
    Vector2 position = anchoredPosition_, delta = sizeDelta_;
    Fit width = width_, height = height_;
    Take();
    Rectangle& rectangle = ThisNode().Rectangle();
    rectangle.SetPivot(pivot);
    rectangle.SetAnchors(anchorMin, anchorMax);
    rectangle.SetSizeDelta(delta);
    rectangle.SetAnchoredPosition(position);
    if (auto fitter = Get<SizeFitter>()) {
        fitter->SetWidth(width);
        fitter->SetHeight(height);
    }
}

} // namespace engine
