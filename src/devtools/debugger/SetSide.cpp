/*
 * Lets the node follow the pointer while it is dragged, then docks it to the nearest edge when the
 * drag ends. SetRealPos does the docking and notes the canvas's size in screen_. LateFrame
 * compares against that size, so a turned screen leads to one new docking and not to one each
 * frame.
 */
#include "devtools/debugger/SetSide.h"

#include "devtools/debugger/Util.h"
#include "devtools/debugger/ezDebugger.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "util/GameTool.h"

DESCRIBE(SetSide, Behaviour, FIELDS(cvs), METHODS(SetRealPos, Click))

void SetSide::Created() {
    if (!cvs)
        cvs = engine::Canvas::Of(ThisNode());
}

void SetSide::LateFrame() {
    if (cvs->ThisNode().Rectangle().Size() != screen_) // it was turned
        SetRealPos();
}

void SetSide::SetRealPos() {
    screen_ = cvs->ThisNode().Rectangle().Size();
    const Vector2 half = screen_ / 2, most = half - ThisNode().Rectangle().Size() / 2;
    Vector3 p = ThisNode().LocalPosition();
    p = {std::clamp(p.x, -most.x, most.x), std::clamp(p.y, -most.y, most.y), p.z};
    // Compares the gap to the nearer side with the gap to the nearer of top and bottom. With half
    // {360, 640} and p {300, 500} the gaps are 60 and 140, so it docks at the right, edge 2. A tie
    // goes to top or bottom.
    bool isBeside = half.x - std::abs(p.x) < half.y - std::abs(p.y);
    int edge = isBeside ? (p.x > 0 ? 2 : 1) : (p.y > 0 ? 4 : 3);
    Util::SetUIEdge(&ThisNode(), p, edge, 0);
}

void SetSide::Click() { brask::ezDebugger::SaveLog(); }

void SetSide::OnPointerDown(const engine::PointerEvent&) {
    curReconnectTime = GameTool::GetTimeStamp();
}

void SetSide::OnPointerUp(const engine::PointerEvent&) {
    if (GameTool::GetTimeStamp() - curReconnectTime <= 500)
        Click();
}

void SetSide::OnDrag(const engine::PointerEvent&) {
    Vector2 at = Util::ScreenPointToLocalPointInRect(cvs);
    ThisNode().SetLocalPosition({at.x, at.y, 0});
}
