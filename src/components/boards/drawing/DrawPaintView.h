// DrawPaintView: the page on which people draw, over the room.
#pragma once

#include "ui/mvc/BaseView.h"

class DrawPaintMono;

class DrawPaintView final : public brask::uikit::BaseView {
    DESCRIBED(DrawPaintView)
    DrawPaintView()
        : BaseView({.mPrefabPath = "DrawPaint/DrawPaint", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void Aspate(float scale); // on screens of another shape
    Ref<DrawPaintMono> drawmono;
};
