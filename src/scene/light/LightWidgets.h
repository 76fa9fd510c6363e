// What the controls of the light editor hold, as scenes save it: a value, and whether it counts.
#pragma once

namespace AnimatorEditor {

class SliderScatter final : public Record {
    DESCRIBED(SliderScatter)
    bool Active = false;
    float Value = 0;
};

class InputThreshold final : public Record {
    DESCRIBED(InputThreshold)
    bool Active = false;
    float InputValue = 0;
};

class ColorTint final : public Record {
    DESCRIBED(ColorTint)
    bool Active = false;
    Colour colorValue = Colour::Clear;
};

class ToggleHQF final : public Record {
    DESCRIBED(ToggleHQF)
    bool Active = false, ToggleStatus = false;
};

class PathDirt final : public Record {
    DESCRIBED(PathDirt)
    bool Active = false;
    Text pathUrl;
};

class V3ToInput final : public Record {
    DESCRIBED(V3ToInput)
    bool Active = false;
    Vector3 v3;
};

class DropToLayerMask final : public Record {
    DESCRIBED(DropToLayerMask)
    bool Active = false;
    int Inttger = 0; // which of the choices
};

class DropOptions final : public Record {
    DESCRIBED(DropOptions)
    int index = 0;
    bool Active = false;
};

class SliderAndColorScatter final : public Record {
    DESCRIBED(SliderAndColorScatter)
    bool Active = false;
    Colour colorValue = Colour::Clear;
    float Value = 0; // kept only
};

} // namespace AnimatorEditor
