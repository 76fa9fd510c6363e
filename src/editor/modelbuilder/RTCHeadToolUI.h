// RTCHeadToolUI: the bar at the top of the model builder: leave, help, undo, save. Saving keeps a draft and goes on to
// publishing.
#pragma once

namespace engine {
class Button;
class Label;
} // namespace engine

class RTCHeadToolUI final : public Behaviour {
    DESCRIBED(RTCHeadToolUI)

    // True once the draft is saved; false when there is no model or the server refused.
    void SaveDraft(const Callback<bool>& callback);
    void ShowREUI(const Ref<Node>& model); // goes on to publishing it
    void ExitRTC(const Callback<>& left = {});
    void KeepAndLeave(const Callback<>& left); // with a draft, if something was done

protected:
    void Created() override;
    void FirstRun() override;
    void Destroyed() override;

private:
    void OnSave();
    void Publish();
    void OnEnd();
    void Undo();
    void Redo();
    void RTESelectChange();
    void OnSteps();

    Ref<engine::Button> m_savebutton, m_endbutton, m_videobutton, m_undobutton, m_redobutton;
    Ref<engine::Label> m_name; // of what is built, if it has one
    Ref<Node> question_;       // whether to leave
    bool isopen = false;       // the next model that is chosen is published
    bool isLeaving_ = false;
};
