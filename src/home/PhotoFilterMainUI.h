// PhotoFilterMainUI: the panel for photos of one's land: see HomeLandController, which opens it.
#pragma once

#include "ui/older/BaseView.h"

class PhotoGraphItem;

namespace PhotoFilters {

class PhotoFilterMainUI final : public ::BaseView {
    DESCRIBED(PhotoFilterMainUI)

    void InitUIOnAwake() override;
    void SelectElement(const Ref<PhotoGraphItem>& selectedElement);
    void DeselectAll();
    void TakeScreenshot();
    void CloseClick();

private:
    List<Ref<PhotoGraphItem>> elements;
    Ref<PhotoGraphItem> shown_; // whose filter the scene has
    Ref<Node> Item;             // from the template
};

} // namespace PhotoFilters
