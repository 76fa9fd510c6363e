/*
 * Opens the drawing page to colour the picture whose id is in the saved data, and puts the result
 * on this thing. The page hands back the address of the result. It is shown here first, and the
 * room is told of it only when that has worked, so nobody hears of a picture that couldn't be had
 * here.
 */
#include "components/boards/colouring/PictureColoringComponent.h"

#include "components/boards/colouring/PictureArea.h"
#include "components/boards/drawing/BoardPicture.h"
#include "components/boards/drawing/DrawPaintController.h"
#include "components/framework/SceneElement.h"
#include "server/NetworkController.h"

DESCRIBE(PictureColoringComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(PictureColoringSaveData, ComponentData, FIELDS(id))
}

void PictureColoringComponent::Play() {
    OpenPage(GameCustomEvent::DrawPaintView_Open, GameCustomEvent::DrawPaintView_Close,
             DrawPaintController::Opening{
                 .picture = data->id, .drawn = {this, &PictureColoringComponent::GetDrawTexture}});
    // Looked for after the page was asked to open, as the area is part of it. Without one the
    // camera stays as it is.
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
