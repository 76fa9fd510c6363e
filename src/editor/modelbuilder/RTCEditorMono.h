// RTCEditorMono: the model builder, at the top of its scene. It begins with the model that the create hub hands over.
#pragma once

#include "editor/modelbuilder/RTCElementSegment.h"
#include "editor/modelbuilder/RTCServices.h"
#include "ui/dialogs/UnsavedWork.h"

class RTCEditorMono final : public Behaviour, public IRTCStartMono {
    DESCRIBED(RTCEditorMono)

    static inline PerWorld<Shared<RTCElementSegment>> RtcElement; // what it opens; none: a new one
    // Of what is being built, once the server knows it. Both kinds of saving send it.
    static inline PerWorld<std::string> element_id;

    bool isTest() const override { return isTest_; }
    void SetIsTest(bool isTest) override { isTest_ = isTest; }
    void SetRTCBuilderModel(const Ref<RTCBuilderModelUI>& panel) override {
        rTCBuilderModel_ = panel;
    }
    Ref<RTCBuilderModelUI> rTCBuilderModel() const override { return rTCBuilderModel_; }
    Ref<Node> parentUI() const override { return UI; }
    bool HasChanged() const override;
    void OnSaved(const std::string& id, const std::string& models) override;

protected:
    void Created() override;
    void FirstRun() override;
    void Destroyed() override;
    void AppPaused(bool isPaused) override;

private:
    void Begin();
    void Restore(const std::string& models); // what the phone had ended before it was saved
    static Ref<Node> Models();               // their parent
    bool OpenElement();                      // false: there is nothing in it
    void OnModel(const Ref<Node>& model, const std::string& surfaces);

    Ref<Node> UI;
    bool m_IsTest = false; // nothing is asked of the server
    bool isTest_ = false;
    UnsavedWork unsaved_;
    bool isRestored_ = false; // and not saved since
    std::string saved_;       // the models, as the last draft has them
    Ref<Node> offering_;      // the question about it
    Ref<RTCBuilderModelUI> rTCBuilderModel_;
};
