/*
 * Changes a rectangle and a canvas match when the screen turns. The RectTransData base holds the
 * marks and the upright values; hData holds the same marks with the values of the wide screen,
 * which FirstRun takes from the node. OnLandScapeChange, registered in Created, then applies one
 * set or the other.
 */
#include "ui/older/UIVerticalAdaption.h"

#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(UIVerticalAdaption, Behaviour,
         FIELDS(adaptCanvas, vWidthHeight, adaptTrans, setPosition, position, setWidth, width,
                setHeight, height, setAnchoredPosition, anchoredPosition, setAnchorMin, anchorMin,
                setAnchorMax, anchorMax))

using brask::uikit::Emvc;

void RectTransData::Take(const engine::Rectangle& rect) {
    position = rect.ThisNode().Position();
    width = rect.Width();
    height = rect.Height();
    anchoredPosition = rect.AnchoredPosition();
    anchorMin = rect.AnchorMin();
    anchorMax = rect.AnchorMax();
}

// Each value follows from those before it.
void RectTransData::SetRectTrans(engine::Rectangle& rect) const {
    if (setAnchorMin)
        rect.SetAnchorMin(anchorMin);
    if (setAnchorMax)
        rect.SetAnchorMax(anchorMax);
    if (setWidth)
        rect.SetWidth(width);
    if (setHeight)
        rect.SetHeight(height);
    if (setPosition)
        rect.ThisNode().SetPosition(position);
    // Comes last, so it wins over position when both are marked.
    if (setAnchoredPosition)
        rect.SetAnchoredPosition(anchoredPosition);
}

void UIVerticalAdaption::Created() {
    if (adaptCanvas) {
        scaler = ThisNode().GetAbove<engine::CanvasScaler>();
        // Read before any turn is heard of, so the scaler's own setting serves as the wide one.
        hWidthHeight = scaler->MatchWidthOrHeight();
    }
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::LandScapeChange,
                                          {this, &UIVerticalAdaption::OnLandScapeChange});
}

void UIVerticalAdaption::FirstRun() {
    // Started upright, the node has no wide values to take; hData stays empty and a turn to wide
    // leaves the rectangle alone.
    if (!adaptTrans || !*LandScapeChange::isLandscape)
        return;
    // The copy brings the marks along; Take then replaces just the values.
    hData = static_cast<const RectTransData&>(*this);
    hData->Take(ThisNode().Rectangle());
}

void UIVerticalAdaption::OnLandScapeChange(const Any& data) {
    bool isWide = data.As<bool>();
    if (adaptTrans && isWide && hData)
        hData->SetRectTrans(ThisNode().Rectangle());
    if (adaptTrans && !isWide)
        SetRectTrans(ThisNode().Rectangle());
    if (adaptCanvas)
        scaler->SetMatchWidthOrHeight(isWide ? hWidthHeight : vWidthHeight);
}
