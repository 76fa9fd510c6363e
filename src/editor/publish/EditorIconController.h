// EditorIconController: opens the page on which a part of a photo is chosen, by moving and sizing it in a frame.
//
//   SendMessage(GameCustomEvent::OPEN_EDITORICON_VIEW);
//   EditorIconForm::Instance()->ShowTexture(photo, {this, &Page::OnPicture}); // a JPEG; never, if the user goes back
#pragma once

#include "core/module/MoxForm.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Texture;
}
class PhotoFrame;

class EditorIconForm final : public MoxForm {
    DESCRIBED(EditorIconForm)

    static Ref<EditorIconForm> Instance() { return *instance; } // none while it is closed

    void ShowTexture(const Ref<engine::Texture>& texture, const Callback<std::string>& done);
    void Apply();
    void OnClickClose();

protected:
    void OnAwake() override { *instance = this; }
    void Destroyed() override;

private:
    static inline PerWorld<Ref<EditorIconForm>> instance;
    Callback<std::string> getrescomplete;
    Ref<engine::Texture> photo_;
    Ref<PhotoFrame> rectpan; // from the template
};

class EditorIconView final : public brask::uikit::BaseView {
    DESCRIBED(EditorIconView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<EditorIconForm> mview;
};

class EditorIconController final : public brask::uikit::BaseController {
    DESCRIBED(EditorIconController)

    void Init() override;

private:
    void OnOpenView();
    void OnCloseView();

    Ref<EditorIconView> mview;
};
