// UIConstant: numbers that count up or down in a label, and pictures that keep their shape.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace AnimatorEditor {

class UIConstant {
public:
    // Large whole numbers show as SetLargeNumber writes them, others with as many decimals as the
    // ends have. No label is ignored.
    static void TextValueScroll(const Ref<engine::Label>& label, int start, int end, float seconds);
    static void TextValueScroll(const Ref<engine::Label>& label, float start, float end,
                                float seconds);

    // The picture lies in its parent, whole and as large as fits.
    static void ScaleTexture(const Ref<engine::Picture>& picture);
};

} // namespace AnimatorEditor
