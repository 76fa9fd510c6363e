/*
 * Ties the boards into the rest of the client. Boards registers their types with the engine, makes
 * an extension for each of four component classes, and then hands over callbacks: through them
 * RoomBoards follows the room and the elements placed in it, and BoardPage tells whether somebody
 * has work to lose. Nothing here keeps state of its own.
 */
#include "components/Classes.h"

#include "components/boards/RoomBoards.h"
#include "components/boards/colouring/PictureArea.h"
#include "components/boards/colouring/PictureColoringComponent.h"
#include "components/boards/colouring/PictureColoringComponet.h"
#include "components/boards/drawing/DrawColorUIMono.h"
#include "components/boards/drawing/DrawPaintController.h"
#include "components/boards/drawing/DrawPaintMono.h"
#include "components/boards/drawing/DrawPaintView.h"
#include "components/boards/drawing/DrawPointComponent.h"
#include "components/boards/drawing/DrawingSurface.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "components/boards/guestbook/MessageController.h"
#include "components/boards/guestbook/MessageForm.h"
#include "components/boards/pictures/PhotoWallController.h"
#include "components/boards/pictures/PhotoWallForm.h"
#include "components/boards/pictures/PictureWallBinderComponent.h"
#include "components/boards/writing/WriteCharComponent.h"
#include "components/boards/writing/WriteCharController.h"
#include "components/boards/writing/WriteCharMono.h"
#include "components/boards/writing/WriteCharView.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"
#include "core/world/Visit.h"
#include "home/placed/MessagePanObject.h"
#include "home/placed/PhotoWallObject.h"

using namespace ObjComponentConfig;

void ComponentClasses::Boards() {
    engine::RegisterTypes<DrawColorUIMono, DrawingSurface, DrawPaintController, DrawPaintMono,
                          DrawPaintSaveData, DrawPaintView, MessageController, MessageForm,
                          MessagePanObject, MessageView, Mox_HL::PhotoWallObject,
                          Mox_HL::RoomMessageListItem, MoxColorPick, PhotoWallController,
                          PhotoWallForm, PhotoWallView, PictureArea, PictureCollectSaveData,
                          PictureColoringComponet, PictureColoringSaveData, WriteCharController,
                          WriteCharMono, WriteCharSaveData, WriteCharView>();
    PAEditorComponentExtension::Make<DrawPointComponent>(ComponentClass::DrawPaintSave,
                                                         {.goesOff = true});
    DrawPointComponent::Share();
    PAEditorComponentExtension::Make<WriteCharComponent>(ComponentClass::WriteCharSave,
                                                         {.goesOff = true});
    PAEditorComponentExtension::Make<PictureColoringComponent>(ComponentClass::PictureColoringSave,
                                                               {.goesOff = true});
    PAEditorComponentExtension::MakeWithoutBox<PictureWallBinderComponent>(
        ComponentClass::PictureCollectSave);
    WriteCharComponent::Share();
    // OnPlaced looks up what is kept for the element's guid under each kind, such as
    // WriteCharClient_ and the guid, so a board that is placed after its text still gets it.
    SceneElement::WhenPlaced(&RoomBoards::OnPlaced);
    // A function is handed over, not the instance, so RoomBoards isn't fetched before somebody
    // calls it.
    RoomService::Register([]() -> Ref<RoomService> { return RoomBoards::GetInstance(); });
    // Touched gives a page that is open and has something to lose, or null.
    Whereabouts::Register(&BoardPage::Touched);
    Visit::Ends(Visit::Doing, [] { // the user goes elsewhere, and leaves the open page
        // Leave goes straight to Close and shows no question, unlike Cancel; whoever wants one has
        // to call Ask before.
        if (auto page = BoardPage::Touched())
            page->Leave({});
    });
}
