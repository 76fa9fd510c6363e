// TemplateMarks: behaviours that only mark nodes of older templates and do nothing.
#pragma once

class BtnClickScale final : public Behaviour {
    DESCRIBED(BtnClickScale)
};

class UIShortcutsShow final : public Behaviour {
    DESCRIBED(UIShortcutsShow)
};

class CircleRotate final : public Behaviour {
    DESCRIBED(CircleRotate)
};

class RotateOperationHandle final : public Behaviour {
    DESCRIBED(RotateOperationHandle)
};

// Texts draw themselves anew whenever the pictures of their glyphs have changed.
class FontRebuildFix final : public Behaviour {
    DESCRIBED(FontRebuildFix)
};
