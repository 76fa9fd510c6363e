// UIUploadPopView: what a garment costs when it is for sale: coins or diamonds, within what the server allows, and its style.
#pragma once

#include "ui/mvc/IView.h"

class ClothUploadTempleData;
class ElementStyleType;
class UGCSettingPrice;
namespace engine {
class Button;
class InputField;
class Label;
class Toggle;
} // namespace engine

class UIUploadPopView final : public Behaviour {
    DESCRIBED(UIUploadPopView)

    void Begin(const Shared<ClothUploadTempleData>& data); // which it fills in
    void OnStyleChange(const Shared<ElementStyleType>& style);

protected:
    void Created() override;

private:
    void OnCurrency(bool isOn);
    void OnInputValueChange(const std::string& input);
    void OnInputEndEdit(const std::string& input);
    void ShowStyle();

    // From the template.
    Ref<engine::Toggle> GoldBtn, DiamondBtn;
    Ref<Node> Coin, Diamond; // which it costs
    Ref<engine::InputField> PriceInput;
    Ref<engine::Button> StyleBtn;
    Ref<engine::Label> StyleText, limit;

    Shared<UGCSettingPrice> pricelimit;
    Shared<ClothUploadTempleData> tempData;
};
