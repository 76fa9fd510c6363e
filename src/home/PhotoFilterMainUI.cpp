/*
 * Lists the filters of PersonViewConfig as copies of a template item and puts the one the user
 * taps on the scene. A tap marks the item at once and then fetches its texture; only when that
 * arrives does HomeLandController get it. The mark therefore means "wanted", while shown_
 * remembers what the scene really has.
 */
#include "home/PhotoFilterMainUI.h"

#include "assets/download/Fetch.h"
#include "engine/controls/Button.h"
#include "home/HomeLandController.h"
#include "media/PersonViewConfig.h"
#include "media/photo/PhotoGraphItem.h"
#include "ui/dialogs/UniversalHnit.h"

namespace PhotoFilters {

DESCRIBE(PhotoFilterMainUI, ::BaseView, FIELDS(Item), METHODS(TakeScreenshot, CloseClick))

void PhotoFilterMainUI::InitUIOnAwake() {
    for (const auto& [name, pictures] : PersonViewConfig::photobgdic)
        for (const auto& picture : pictures) {
            // The lists hold other kinds of pictures too, and the type is text there.
            if (engine::ToInt(picture->type) != int(photobgtype::filter))
                continue;
            auto node = Item->Copy(Item->Parent());
            node->SetActive(true);
            auto element = node->Get<PhotoGraphItem>();
            element->id = picture->prefab;
            element->ShowPicture(picture->icon);
            element->Choose->clicked.Add({this, [=, this] { SelectElement(element); }});
            elements.push_back(element);
        }
}

void PhotoFilterMainUI::DeselectAll() {
    for (const auto& element : elements)
        element->SetChosen(false);
}

// Of two that are on their way, the later one counts.
void PhotoFilterMainUI::SelectElement(const Ref<PhotoGraphItem>& selectedElement) {
    DeselectAll();
    selectedElement->SetChosen(true);
    auto show = [=, this](const Ref<engine::Texture>& filter) {
        // If A is tapped and then B, DeselectAll has taken A's mark by the time A's texture comes,
        // so A stops here, without a message even if it failed.
        if (!selectedElement->IsChosen())
            return;
        if (filter) {
            shown_ = selectedElement;
            return HomeLandController::GetInstance()->SetMaterial(filter);
        }
        // Off first, then back to the filter the scene still has: if the failed item is shown_
        // itself, it ends up marked again. Before any filter was shown, nothing stays marked.
        selectedElement->SetChosen(false);
        if (shown_)
            shown_->SetChosen(true);
        Toast("加载失败");
    };
    FetchTexture(selectedElement->id, DownType::Lut, {this, show});
}

void PhotoFilterMainUI::TakeScreenshot() { HomeLandController::GetInstance()->TakeScreenshot(); }
void PhotoFilterMainUI::CloseClick() { HomeLandController::GetInstance()->CloseFilter(); }

} // namespace PhotoFilters
