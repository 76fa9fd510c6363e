// EditorIconController: opens the page on which a part of a photo is chosen, by moving and sizing it in a frame.
//
//   SendMessage(GameCustomEvent::OPEN_EDITORICON_VIEW);
//   EditorIconForm::Instance()->ShowTexture(photo, {this, &Page::OnPicture}); // a JPEG; never, if the user goes back
#pragma once

#include "core/module/MoxForm.h"
#include "ui/mvc/FormPages.h"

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

class EditorIconView final : public FormView {
    DESCRIBED(EditorIconView)
    EditorIconView()
        : FormView(
              {.mPrefabPath = "PersonCenter/EditorIconView", .mRootNodeLayer = UILayer::Popup}) {}
};

class EditorIconController final : public PageController {
    DESCRIBED(EditorIconController)
    EditorIconController()
        : PageController({EnumUIView::EditorIconView, GameCustomEvent::OPEN_EDITORICON_VIEW,
                          GameCustomEvent::CLOSE_EDITORICON_VIEW}) {}
};
