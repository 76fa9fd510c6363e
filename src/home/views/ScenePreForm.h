// ScenePreForm: lies over the editors of homes and scenes. It saves what one makes, takes one into it as a visitor, and
// brings one back.
#pragma once

#include "core/module/MoxForm.h"
#include "ui/stack/RoomButtons.h"

class ScenePreForm final : public MoxForm {
    DESCRIBED(ScenePreForm)

    static Ref<ScenePreForm> Instance() { return *instance; }

    // It would lie over what needs the place. It shows again when nobody does any more.
    static void MakeRoom(const Ref<Behaviour>& who, bool needsIt);

    void ShowForm(const Any& args = {}) override;
    void SetVisible(bool show) override;

    void ReadyPreView();          // saves, and goes there
    static void OnSaved(bool is); // by the editor: if it isn't, one stays there
    void ClosePreView();          // back to the editor
    void OnCompleteClose();       // one is there
    void OnClickClose();          // to the hub

protected:
    void OnAwake() override;
    void Listen(bool on) override;

private:
    void OnSaveSceneComplete(const Json& reply);
    void StartPreView();
    void Refreshscene_viewloadokFun();
    void OnClickClosePreView();
    void OnRayComponentLand(bool falls);
    void OnApplyBlurTool(bool apply) { MakeRoom(this, apply); }
    void OnPreViewEnable(bool enable) { mask->SetActive(!enable); }
    void ShowWay(bool isInRoom);

    static inline PerWorld<Ref<ScenePreForm>> instance;
    static inline PerWorld<List<Ref<Behaviour>>> over; // who needs its place

    // From the template.
    Ref<Node> toppan;
    Ref<Node> previewpan, closepreviewpan, closebtn; // in the editor; in the room
    Ref<Node> mask;                                  // nothing can be tapped

    bool preview = false;  // it is being saved for that
    bool openroom = false; // one is in the room, or on the way
    std::string room_id, scene_id, scene_home;
    RoomButtons away_;
};
