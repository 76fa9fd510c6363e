/*
 * Lets people draw on a board and keeps its picture the same for everybody in the room. Play takes
 * a place at the board and opens the page; the address of the result comes back to GetDrawTexture,
 * which shows it here and then tells the room. Messages from the room arrive in NetSync, which
 * finds the thing by its guid and shows the picture on it. It does so for coloured pictures as
 * well as for drawings.
 */
#include "components/boards/drawing/DrawPointComponent.h"

#include "components/boards/BoardPlace.h"
#include "components/boards/RoomBoards.h"
#include "components/boards/colouring/PictureColoringComponent.h"
#include "components/boards/drawing/BoardPicture.h"
#include "components/boards/drawing/DrawPaintController.h"
#include "components/boards/drawing/DrawPaintMono.h"
#include "components/boards/drawing/DrawingSurface.h"
#include "components/framework/SceneElement.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

DESCRIBE(DrawPointComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(DrawPaintSaveData, ComponentData,
         FIELDS(width, Height, pos, rot, actionName, actionDesc, actionIcon))
}

// -- Drawing -----------------------------------------------------------------------------------------------

void DrawPointComponent::Play() {
    BoardPlace::Take(selement(), data->pos, data->rot, data->actionDesc);
    OpenPage(GameCustomEvent::DrawPaintView_Open, GameCustomEvent::DrawPaintView_Close,
             DrawPaintController::Opening{.size = {float(data->width), float(data->Height)},
                                          .drawn = {this, &DrawPointComponent::GetDrawTexture}});
    // Both this and the page below are looked up after the page was asked to open, and each is
    // skipped if there is none.
    if (auto sheet = Newest<DrawingSurface>())
        LookThrough(&sheet->ThisNode());
    // BoardPicture is added when a picture is first put on the board, so having one means that
    // there may be something to wipe. The offer has to follow the opening of the page, which
    // resets it.
    if (auto page = Newest<DrawPaintMono>(); page && Get<BoardPicture>())
        page->OfferWipe();
}
void DrawPointComponent::OnLeft() { BoardPlace::Leave(); }

// -- What is on the board ----------------------------------------------------------------------------------

void DrawPointComponent::GetDrawTexture(const std::string& path) {
    // The room hears of the drawing only once it shows here. If it can't be had, or a newer one
    // was asked for meanwhile, no message goes out.
    DownLoadTexture(path, {this, [=, this] {
                               NetworkController::GetInstance()->DrawPointFunc(
                                   path, selement()->guid, BoardPicture::Drawing);
                           }});
}

void DrawPointComponent::DownLoadTexture(const std::string& path, const Callback<>& callback) {
    // Added on first use; later pictures reuse it, which lets it drop a request that a newer one
    // has overtaken.
    ThisNode().GetOrAdd<BoardPicture>()->Show(path, callback);
}

void DrawPointComponent::SetMeshTexture(const Ref<engine::Texture>& texture) {
    ThisNode().GetOrAdd<BoardPicture>()->SetMeshTexture(texture);
}

void DrawPointComponent::Share() {
    SharedKeys::Hear<Protos::DrawPointClient>("DrawPointClient", &DrawPointComponent::NetSync);
}

// T is the kind of board that must be on the thing. If the thing isn't there, or is of another
// kind, the message has no effect.
template <class T>
static void ShowOn(const Protos::DrawPointClient& message) {
    auto element = SceneElement::Find(message.Guid);
    // Passes no callback, unlike GetDrawTexture, so a picture that came from the room isn't
    // announced to it again.
    if (auto board = element ? element->Get<T>() : nullptr)
        board->DownLoadTexture(message.Path);
}

void DrawPointComponent::NetSync(const Protos::DrawPointClient& message, const SharedBy& by) {
    // What is shared at the start is let through without this test; a later message is dropped if
    // it comes too late for its board.
    if (!by.isInitial && RoomBoards::GetInstance()->ComesTooLate("DrawPointClient", message.Guid))
        return;
    // Any type other than Drawing is taken as a coloured picture.
    if (message.Type == BoardPicture::Drawing)
        ShowOn<DrawPointComponent>(message);
    else
        ShowOn<PictureColoringComponent>(message);
}
