#include "ui/stack/PageScale.h"

void brask::uikit::ScalePages(engine::CanvasScaler& canvas, bool isLandscape) {
    canvas.SetReferenceSize(isLandscape ? Vector2{2400, 1080} : Vector2{1080, 2400});
    canvas.SetMatchWidthOrHeight(isLandscape ? 1 : 0);
    // Or the buttons of a room lie on each other, and a tablet's pages have no room for the avatar. Some pages match the
    // other side, which long phones have too much of.
    canvas.SetLeastSize(isLandscape ? Vector2{2400, 1080} : Vector2{1080, 1800});
}
