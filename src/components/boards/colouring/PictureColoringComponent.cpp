#include "components/boards/colouring/PictureColoringComponent.h"

#include "components/boards/colouring/PictureArea.h"
#include "components/boards/drawing/BoardPicture.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "server/NetworkController.h"

DESCRIBE(PictureColoringComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(PictureColoringSaveData, ComponentData, FIELDS(id))
}

constexpr auto Kind = ComponentClass::PictureColoringSave;

bool PictureColoringComponent::InitObject(const SavedComponent& saved) {
    return saved.record.As<Data>() &&
           PAEditorComponentExtension::InitObject<PictureColoringComponent>(
               Kind, saved, TriggerType::Click,
               PAEditorComponentExtension::WhenLeft::SwitchIconOff);
}

void PictureColoringComponent::Play() {
    OpenPage(GameCustomEvent::DrawPaintView_Open, GameCustomEvent::DrawPaintView_Close,
             {Vector2(), std::string(data->id),
              Callback<std::string>(this, &PictureColoringComponent::GetDrawTexture)});
    if (auto area = Newest<PictureArea>())
        LookThrough(&area->ThisNode(), BoardCamera::People::Hidden);
}

void PictureColoringComponent::GetDrawTexture(const std::string& path) {
    DownLoadTexture(path, {this, [=, this] {
                               NetworkController::GetInstance()->DrawPointFunc(
                                   path, selement()->guid, BoardPicture::Coloured);
                           }});
}
void PictureColoringComponent::DownLoadTexture(const std::string& path,
                                               const Callback<>& callback) {
    ThisNode().GetOrAdd<BoardPicture>()->Show(path, callback);
}
