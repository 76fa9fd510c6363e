// ControlLook: recolours a control while it is off, busy or chosen, and gives it back its own
// colours afterwards. Texts and icons of the control take the ink, its shape the fill.
#pragma once

#include "engine/ui/Picture.h"

#include <optional>
#include <vector>

namespace engine {

class ControlLook {
public:
    struct Colours {
        std::optional<Fill> fill = {};
        bool fillsEmpty = false;        // also shapes without a fill of their own
        std::optional<Colour> ink = {}; // for texts and icons
        float inkAlpha = 1;
        bool shadow = true;
    };
    // None: its own colours. `except` keeps its own, with all below it.
    void Show(const Node& node, const Ref<Picture>& shape, const std::optional<Colours>& colours,
              const Ref<Node>& except = {});

private:
    struct Own {
        Ref<Visual> visual;
        Colour colour;
    };
    void Restore();

    std::vector<Own> inks_;
    Ref<Picture> shape_;
    Fill fill_;
    Shadows shadow_;
};

} // namespace engine
