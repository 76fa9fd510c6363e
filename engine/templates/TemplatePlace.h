// TemplatePlace: where a template puts a node and how large it is, from its words `at`, `size`,
// `width`, `height`, `margin`, `move` and `pivot`; and what is different on a wide screen, from `wide`.
#pragma once

#include "engine/data/Yaml.h"
#include "engine/layout/LayoutGroup.h"

#include <memory>
#include <optional>

namespace engine {

class Node;

class TemplatePlace {
public:
    static bool IsWord(std::string_view word);
    void Read(std::string_view word, const Yaml& value); // throws on a value that isn't one

    // Once the tree stands: by anchors, or as wishes to the layout of the parent.
    void Apply(Node& node) const;

private:
    struct Length {
        enum class Kind { Number, Fill, Fit } kind = Kind::Number;
        float number = 0;
    };
    static Length ReadLength(const Yaml& value);
    void Start(Node& node, int across, Vector2 flexible, Vector2 preferred) const;
    void ApplyInLine(Node& node, bool isColumn) const;
    void ApplyFree(Node& node) const;
    TemplatePlace OnWideScreens() const;

    std::optional<Align> at_;
    std::optional<Length> size_[2]; // width and height
    std::optional<Align> pivot_;
    std::optional<Vector4> margin_; // left, top, right, bottom
    std::optional<Vector2> move_;
    std::shared_ptr<TemplatePlace> wide_; // only what is different
};

} // namespace engine
