#include "ui/stack/PageScale.h"

void brask::uikit::ScalePages(engine::CanvasScaler& canvas, bool isLandscape) {
    canvas.SetReferenceSize(isLandscape ? Vector2{2400, 1080} : Vector2{1080, 2400});
    canvas.SetMatchWidthOrHeight(isLandscape ? 1 : 0);
    // On a smaller page a room's buttons would lie on each other, and a tablet would have no room for the avatar. Some
    // pages match the other side, which long phones have too much of.
    canvas.SetLeastSize(isLandscape ? Vector2{2400, 1080} : Vector2{1080, 1800});
}
