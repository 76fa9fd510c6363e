// buyitemview: the form in which users who furnish a scene buy a piece that they lack.
//
//   form->ShowForm(), form->ShowElement(piece, list);
#pragma once

#include "core/module/MoxForm.h"
#include "net/http/Pages.h"
#include "scene/document/ElementData.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class PriceTag;

class buyitemview final : public MoxForm {
    DESCRIBED(buyitemview)

    void ShowElement(const Shared<ElementData>& element,
                     const Pages::List& list); // where it stands
    void OnClickBuyItem();
    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    Callback<> closed;

private:
    void OnBought(const std::string& element);
    void OnRefused(const std::string& element, const Json& reply);

    Shared<ElementData> curdata;
    Pages::List list_;
    Ref<engine::Picture> micon;
    Ref<engine::Label> mtext;
    Ref<PriceTag> mprice;
    Ref<engine::Button> Buy;
    ElementData::Cost price_;
};
