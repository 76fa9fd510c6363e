// saveitemview: what the edited scene uses that the user doesn't own yet, and what all of it costs.
#pragma once

#include "core/module/MoxForm.h"
#include "core/util/Latest.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class PriceTag;

class SaveItem final : public Behaviour {
    DESCRIBED(SaveItem)

    void Show(const std::string& icon, int coins, int diamonds); // these count without coins only

private:
    Ref<engine::Picture> picture;
    Ref<PriceTag> Price;
};

class saveitemview final : public MoxForm {
    DESCRIBED(saveitemview)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void ShowElements(); // asks the server
    void OnClickSave() { CloseForm(); }

private:
    void OnSavePreview(const Json& reply);
    void ClearItems();

    Latest costs_{this};
    List<Ref<SaveItem>> showitems;
    // From the template.
    Ref<Node> viewpan, Items, Nothing, Total;
    Ref<SaveItem> item; // copied for each
    Ref<engine::Label> showtext, showdiamondtext;
};
