// RecordSaveVideoView: the page that shows a fresh photo or drawing, to be saved and shared. Whoever has one opens it:
//
//   SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
//   RecordSaveVideoView::Instance()->ShowRelase(jpeg, width, height);
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class Button;
class Picture;
class Texture;
} // namespace engine

class RecordSaveVideoView final : public MoxForm {
    DESCRIBED(RecordSaveVideoView)

    static Ref<RecordSaveVideoView> Instance() { return *instance_; } // none while it is closed

    void ShowForm(const Any& args = {}) override;
    void ShowRelase(const std::string& datas, float size_x, float size_y); // a picture file
    void SetCloseBack(const Callback<>& closed) { mcloseback = closed; }   // after it was opened

    void SaveBtye(); // into the phone's gallery
    void Share();
    void OnClickClose();

protected:
    void OnAwake() override;
    void Destroyed() override;

private:
    static inline PerWorld<Ref<RecordSaveVideoView>> instance_;

    Callback<> mcloseback;
    std::string curphototdata;
    Ref<engine::Texture> texture_;
    // From the template.
    Ref<engine::Picture> micon;
    Ref<engine::Button> ShareIt;
};
