// buyitemview: the form in which users who furnish a scene buy a piece that they lack.
//
//   form->ShowForm(), form->ShowElement(piece);
#pragma once

#include "core/module/MoxForm.h"
#include "scene/document/ElementData.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class PriceTag;

class buyitemview final : public MoxForm {
    DESCRIBED(buyitemview)

    void ShowElement(const Shared<ElementData>& element);
    void OnClickBuyItem();
    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    Callback<> closed;

private:
    void OnBought(const std::string& element);
    void OnRefused(const std::string& element, const Json& reply);

    Shared<ElementData> curdata;
    Ref<engine::Picture> micon;
    Ref<engine::Label> mtext;
    Ref<PriceTag> mprice;
    ElementData::Cost price_;
};
