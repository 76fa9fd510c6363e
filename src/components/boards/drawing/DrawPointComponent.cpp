#include "components/boards/drawing/DrawPointComponent.h"

#include "components/boards/BoardCamera.h"
#include "components/boards/BoardPlace.h"
#include "components/boards/RoomBoards.h"
#include "components/boards/colouring/PictureColoringComponent.h"
#include "components/boards/drawing/BoardPicture.h"
#include "components/boards/drawing/DrawingSurface.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(DrawPointComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(DrawPaintSaveData, ComponentData,
         FIELDS(width, Height, pos, rot, actionName, actionDesc, actionIcon))
}

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

constexpr auto Kind = ComponentClass::DrawPaintSave;
enum SurfaceKind { Board, PictureToColour };

bool DrawPointComponent::InitObject(const Ref<SceneElement>& element,
                                    const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
                                    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
                                    const Shared<ObjComponentConfig::ComponentData>& record) {
    return box && icon && record.As<Data>() &&
           PAEditorComponentExtension::InitObject<DrawPointComponent>(
               Kind, element, box, icon, record, TriggerType::Click,
               PAEditorComponentExtension::WhenLeft::SwitchIconOff);
}

// -- Drawing -----------------------------------------------------------------------------------------------

void DrawPointComponent::Play() {
    if (!std::exchange(m_isPlay, true))
        Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::DrawPaintView_Close,
                                              {this, &DrawPointComponent::OnPageClosed});
    BoardPlace::Take(selement(), data->pos, data->rot, data->actionDesc);
    Emvc::Inst()->EventBus()->Broadcast(
        GameCustomEvent::DrawPaintView_Open,
        std::vector<Any>{Vector2(float(data->width), float(data->Height)), std::string(),
                         Callback<std::string>(this, &DrawPointComponent::GetDrawTexture)});
    Destroy(camera_);
    if (auto sheet = Node::FindBehaviour<DrawingSurface>())
        camera_ = BoardCamera::Look(&ThisNode(), &sheet->ThisNode());
}

void DrawPointComponent::OnPageClosed() {
    if (!std::exchange(m_isPlay, false))
        return;
    Emvc::RemoveListener(GameCustomEvent::DrawPaintView_Close,
                         Callback<>{this, &DrawPointComponent::OnPageClosed});
    Destroy(camera_);
    BoardPlace::Leave();
    EnterClickTriggerExit(); // the next tap opens it again
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->OfferAgain();
}

// With the board, its page goes too.
void DrawPointComponent::Destroyed() {
    if (!m_isPlay)
        return;
    m_TriggerExtendComponent = nullptr; // nobody is offered what goes
    OnPageClosed();
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::DrawPaintView_Close);
}

// -- What is on the board ----------------------------------------------------------------------------------

void DrawPointComponent::GetDrawTexture(const std::string& path) {
    DownLoadTexture(path, {this, [=, this] {
                               NetworkController::GetInstance()->DrawPointFunc(
                                   path, selement()->guid, Board);
                           }});
}

void DrawPointComponent::DownLoadTexture(const std::string& path, const Callback<>& callback) {
    ThisNode().GetOrAdd<BoardPicture>()->Show(path, callback);
}

void DrawPointComponent::SetMeshTexture(const Ref<engine::Texture>& texture) {
    ThisNode().GetOrAdd<BoardPicture>()->SetMeshTexture(texture);
}

void DrawPointComponent::Share() {
    SharedKeys::Hear<Protos::DrawPointClient>("DrawPointClient", &DrawPointComponent::NetSync);
}

template <class T>
static void ShowOn(ComponentClass kind, const Protos::DrawPointClient& message) {
    for (const auto& element : SceneElement::WithComponent(kind))
        if (element->guid == message.Guid) {
            if (auto board = element->Get<T>())
                board->DownLoadTexture(message.Path);
            return;
        }
}

void DrawPointComponent::NetSync(const Protos::DrawPointClient& message, const SharedBy& by) {
    if (!by.isInitial && RoomBoards::GetInstance()->IsOver(message.Guid))
        return;
    if (message.Type == Board)
        ShowOn<DrawPointComponent>(Kind, message);
    else
        ShowOn<PictureColoringComponent>(ComponentClass::PictureColoringSave, message);
}
