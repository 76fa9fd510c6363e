// ObjAttrView: name, place, turn, size, colour and surfaces of one placed thing, to be typed.
#pragma once

#include "building/OperatingStepManager.h"

class BuildObject;
class HGObject;
class MoxColorPick;
class colorinput;
class componentitem;
class materialinput;
class textureview;
namespace engine {
class Button;
class InputField;
} // namespace engine

// Nine fields. Numbers are cut to hundredths; those that nobody touches stay exact.
class AxisInput final : public Behaviour {
    DESCRIBED(AxisInput)

    void ShowAxisInfor(const Node& thing);
    Vector3 curpos(const Node& thing) const; // in the world, as typed
    Vector3 curerot(const Node& thing) const;
    Vector3 curscale(const Node& thing) const; // its own

    Listeners<> posEdited, erotEdited, scaleEdited;

protected:
    void Created() override;

private:
    using Field = Ref<engine::InputField>;
    Field posx, posy, posz, erotx, eroty, erotz, scalex, scaley, scalez;
};

// A tab for each part that can have its own surface.
class ComponentView final : public Behaviour {
    DESCRIBED(ComponentView)
    void ShowBuildInfor(const Ref<BuildObject>& build); // none: no tabs
    Listeners<int> chosen;

private:
    Ref<componentitem> mitem; // is copied
    std::vector<Ref<componentitem>> mitems;
};

class ObjAttrView final : public Behaviour {
    DESCRIBED(ObjAttrView)

    void OnOpen(const Ref<HGObject>& thing);
    void RefreshAxisInfor(); // it was changed by other means
    void Close();
    void OnClickClose();
    Listeners<> closed; // by the user

    void EditorName();
    void EditorPos();
    void EditorErot();
    void EditorScale();
    void EditorTexture(int part);
    void ClickColorPickBox(); // shows any colours, or hides them

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    void Put(DecorateStep::StepType how, Vector3 now);

    Ref<HGObject> showbuild;
    // From the template.
    Ref<AxisInput> maxisinput;
    Ref<engine::InputField> nameinput;
    Ref<colorinput> mcolorinput;
    Ref<materialinput> mmaterialinput;
    Ref<MoxColorPick> mcolorpick;
    Ref<ComponentView> componentview;
    Ref<Node> objview; // hidden while a surface is chosen
    Ref<textureview> mtextureview;
};
