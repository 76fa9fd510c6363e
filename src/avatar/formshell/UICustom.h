// UICustom: the avatar editor's older form. It shows one level at a time: faces, bodies or clothes; their kinds; what there is
// of a kind; its sliders or colours. Between them its panels slide out and in, and nothing answers taps.
#pragma once

#include "avatar/editor/CharacterTopFunctionDefine.h"
#include "avatar/formshell/AvatarForm.h"

class ColorPick;
class ElementTypeListData;

namespace VantaClient {

class CommonList;
class ElementArea;

class UICustom final : public AvatarForm {
    DESCRIBED(UICustom)

    static constexpr float tweenTime = 0.5f;

    void OnOpen(const Any& userData) override;
    void BackBtnFun(); // at the first level it leads to the menu

    void OpenCategory(const std::string& name); // of an ECharacterTopFuntionType
    void OpenShapes();
    void TiaoSeViewOpenFun();
    void TiaoSeSure(); // keeps the colour
    void OpenImageCardForm();

protected:
    void Created() override;

private:
    enum class Level { Kinds, Things, Shapes, Colours };
    void Slide(const std::function<void()>& change);
    void Enter(Level level);
    void ShowLevel();
    void ShowKinds(const Any& kinds);
    void ShowRefused(const Any& again);
    void ShowKind(const Ref<Node>& cell, const Any& kind);
    void ShowSavedColours();
    void LeaveLevel(Level level);

    Ref<Node> leftView, rightView;                      // slide
    Ref<Node> toolView, kindView, thingView, colorView; // on the left one
    Ref<Node> ziDingYiBtn, colItem, saveBtn;            // to the shapes and colours of a kind
    Ref<CommonList> Kinds, SavedColours;
    Ref<ElementArea> Elements;
    Ref<ColorPick> tiaoSeBanView;
    std::vector<Level> histroy;
    Shared<ElementTypeListData> kind_;
    bool isTween = false;
    bool isDyed_ = false; // since the colours opened
};

} // namespace VantaClient
