// PTCMoveGameBase: the base of what the component editor's handle moves, turns and scales. It calls
// these after it has changed the node.
// Not in use yet: OnScaleGizmoDragBegin.
#pragma once

class PTCMoveGameBase : public Behaviour {
    DESCRIBED(PTCMoveGameBase)

    virtual void OnMoveGizmoDragBegin() {}
    virtual void OnMoveGizmoDragUpdata() {}
    virtual void OnMoveGizmoDragEnd() {}
    virtual void OnRotateGizmoDragBegin() {}
    virtual void OnRotateGizmoDragEnd() {}
    virtual void OnScaleGizmoDragBegin() {}
    virtual void OnScaleGizmoDragEnd() {}
    virtual void Exit() {}
};
