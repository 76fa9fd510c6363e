// RTCFooterToolUI: what can be done with the chosen model: joined with others, copied, deleted. While models are being
// joined, each one that is tapped and touches the others comes along.
#pragma once

#include "editor/modelbuilder/RTCServices.h"

namespace engine {
class Button;
class Label;
} // namespace engine

class RTCFooterToolUI final : public Behaviour, public IRTCFooterToolUI {
    DESCRIBED(RTCFooterToolUI)
    static inline PerWorld<Ref<RTCFooterToolUI>> Instance;

    bool isCombine() const override { return isCombine_; }
    void SetIsCombine(bool isCombine) override { isCombine_ = isCombine; }
    void Show() override;
    void Hide() override;
    void CombineFunchtion() override;
    void ShowCombineButton();
    void ModelCombine(); // joins those that were collected

    // Makes one model of several and puts them away, as one step. The callback gets false and none when they are too many.
    // With `ishint` the user is told.
    static void Combine(const std::vector<Ref<Node>>& objects,
                        const Callback<bool, Ref<Node>>& callback, bool ishint);

protected:
    void Created() override;
    void FirstRun() override;

private:
    void RTESelectChange();
    void Collect();
    void Copy();
    void Delete();
    void Look(); // opens and closes the panel with place and surface
    void OnLook(bool isShown);

    Ref<engine::Button> m_combineButton, m_combineItemButton, m_materialButton, m_copyButton,
        m_deleteButton;
    Ref<engine::Label> Count; // on the button that joins
    Ref<Node> Room;           // for the panel with place and surface, which lies above it

    bool isCombine_ = false;
    bool isCombineStart = false; // what was joined is being shown
    bool isClosed_ = false;      // the user wants no such panel
    std::vector<Ref<Node>> objs; // collected to be joined
};
