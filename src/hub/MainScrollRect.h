// MainScrollRect: lets the owner of a scroll view follow its drags.
#pragma once

#include "engine/controls/ScrollView.h"

class MainScrollRect : public Behaviour {
    DESCRIBED(MainScrollRect)

    void SetDrag(const Callback<>& action) { dragcallback = action; } // heard at every step
    float GetY() const { return scrollRect->Offset().y; }
    const Ref<engine::ScrollView>& ScrollRect() const { return scrollRect; }
    void SetActive(bool show) { ThisNode().SetActive(show); }

    void Created() override;

private:
    void OnDrag(const engine::PointerEvent&) { dragcallback(); }

    Ref<engine::ScrollView> scrollRect;
    Callback<> dragcallback;
};

class MainScrollRectHorizontal final : public MainScrollRect {
    DESCRIBED(MainScrollRectHorizontal)

    void ResetGrid(); // back to the first item
    // How far it is scrolled, of all the way there is: above 1 while it is pulled past its end.
    float Part() const;
};
