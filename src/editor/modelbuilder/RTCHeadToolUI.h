// RTCHeadToolUI: the bar at the top of the model builder: leave, help, undo, save. Saving keeps a draft and goes on to
// publishing.
#pragma once

#include "room/Whereabouts.h"

namespace engine {
class Button;
class Label;
} // namespace engine

class RTCHeadToolUI final : public Behaviour, public Whereabouts {
    DESCRIBED(RTCHeadToolUI)

    // True once the draft is saved; false when there is no model or the server refused.
    void SaveDraft(const Callback<bool>& callback);
    void ShowREUI(const Ref<Node>& model); // goes on to publishing it
    void ExitRTC(const Callback<>& left = {});
    void Ask(const Callback<>& agreed) override; // if something was done
    void Leave(const Callback<>& left) override { ExitRTC(left); }

protected:
    void Created() override;
    void FirstRun() override;

private:
    void OnSave();
    void Publish();
    void WaitForOne(bool isWaiting); // until a model is chosen, there is nothing else to do
    void OnEnd();
    void AskAnyway(const Callback<>& agreed);
    void Undo();
    void Redo();
    void RTESelectChange();
    void OnSteps();

    Ref<engine::Button> m_savebutton, m_endbutton, m_videobutton, m_undobutton, m_redobutton;
    Ref<engine::Label> m_name; // of what is built, if it has one
    bool isopen = false;       // the next model that is chosen is published
    bool isLeaving_ = false;
};
