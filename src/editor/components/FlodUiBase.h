// FlodUiBase: the base of panels that fold. T is the record of the component that they edit. Their template is a
// `component-panel`.
//
//   class BinderMusicUI final : public FlodUiBase<ObjComponentConfig::MusicBinderSaveData> {
//       DESCRIBED(BinderMusicUI)
//       void DataSet() override; // the base first; then m_Componnetdata is there
//   };
//   DESCRIBE(BinderMusicUI, FoldingPanel, FIELDS(...)) // .cpp
#pragma once

#include "editor/components/DecComponentBase.h"

namespace engine {
class Button;
} // namespace engine

// What they share whatever their record.
class FoldingPanel : public DecComponentBase {
    DESCRIBED(FoldingPanel)

    void DataSet() override;  // unfolds it
    virtual void OnClick() {} // it was folded or unfolded
    // A new record in the place of the old one, with its key and general settings.
    virtual void ResetData();

protected:
    void Created() override;
    virtual Shared<ObjComponentConfig::ComponentData> NewData() const = 0;

    bool isFlod = false; // it is unfolded

private:
    void Unfold(bool open);

    Ref<Node> FlodButton;            // "Top/flod", the arrow
    Ref<Node> GosCanvas;             // "CanvasGroup", with all that folds
    Ref<engine::Button> RestBut;     // "Top/reset"
    Ref<engine::Button> this_Button; // "Top/click"
};

template <class T>
class FlodUiBase : public FoldingPanel {
public:
    void DataSet() override {
        FoldingPanel::DataSet();
        m_Componnetdata = m_data.template As<T>();
    }

protected:
    Shared<ObjComponentConfig::ComponentData> NewData() const override { return Create<T>(); }

    Shared<T> m_Componnetdata; // m_data, or none if it is of another kind
};
