// InputMarks: the caret and the selection of an input field, drawn over its text. InputField adds it
// to the node of the text.
#pragma once

#include "engine/ui/Visual.h"

#include <vector>

namespace engine {

class InputMarks final : public Visual {
    DESCRIBED(InputMarks)

    void Show(std::vector<Rect> selection, std::vector<Rect> underlines, std::optional<Rect> caret);

protected:
    void Draw(Paint& paint) override;

private:
    std::vector<Rect> selection_, underlines_;
    std::optional<Rect> caret_;
};

} // namespace engine
