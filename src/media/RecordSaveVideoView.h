// RecordSaveVideoView: the page that shows a fresh photo, drawing or film, to be saved and shared. Whoever has one opens
// it with OPEN_SAVESCENEPHOTO_VIEW.
#pragma once

#include "core/module/MoxForm.h"

class RecordSaveVideoView final : public MoxForm {
    DESCRIBED(RecordSaveVideoView)

    static Ref<RecordSaveVideoView> Instance() { return *instance_; } // none while it is closed

    void ShowRelase(const std::string& datas, float size_x, float size_y); // a picture file

private:
    static inline PerWorld<Ref<RecordSaveVideoView>> instance_;
};
