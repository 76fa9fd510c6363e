/*
 * Finds a cell by the exact text of a label below its toggle, scrolls it into sight and taps it
 * under a name of its own.
 */
#include "tour/avatar/Cells.h"

#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "tour/Tour.h"

// Empty too when the panel itself isn't there, so it can be polled.
Ref<Node> FindCell(const char* panel, const std::string& text) {
    auto node = Node::FindInWorld(panel);
    for (const auto& toggle :
         node ? node->GetAllBelow<engine::Toggle>() : List<Ref<engine::Toggle>>())
        for (const auto& label : toggle->ThisNode().GetAllBelow<engine::Label>())
            if (label->Text() == text)
                return &toggle->ThisNode();
    return {};
}
void ChooseCell(Tour& tour, const char* panel, const std::string& text) {
    tour.Until([&] { return bool(FindCell(panel, text)); }, "there is no " + text);
    auto node = FindCell(panel, text);
    if (auto scroll = node->GetAbove<engine::ScrollView>())
        scroll->ScrollTo(*node);
    tour.Wait(0.1);
    // Tap goes by name, and cells share theirs.
    node->SetName("chosen-now");
    tour.Tap("chosen-now");
    // The tap may have rebuilt the list and destroyed the cell.
    if (node)
        node->SetName("Item(Clone)");
    tour.Wait(0.7);
}
