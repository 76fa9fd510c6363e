// BaseListPanel: a panel with a copy of one template for each of its records.
//
//   mPanel->RenderAction = {this, &ShopView::ShowGood}; // void ShowGood(Ref<Node> item, Any good)
//   mPanel->Init(goods);
#pragma once

#include "ui/older/AnyList.h"

class BaseListPanel : public Behaviour {
    DESCRIBED(BaseListPanel)

    virtual void Init(const AnyList& data); // instead of those that were there
    virtual void BeforeRenderList() {}
    virtual void AfterRenderList() {}
    virtual void Clear();
    virtual void RenderList(const Ref<Node>& item, const Any& data) { RenderAction(item, data); }
    int ItemIndex(const Any& data) const; // of the same record or an equal value, else -1

    Ref<Node> Item;    // the template; not in Content, which is emptied
    Ref<Node> Content; // gets the copies
    Callback<Ref<Node>, Any> RenderAction;

protected:
    std::vector<Ref<Node>> m_ItemList;
    std::vector<Any> m_ItemDataList;
};
