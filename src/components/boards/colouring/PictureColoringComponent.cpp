#include "components/boards/colouring/PictureColoringComponent.h"

#include "components/boards/BoardCamera.h"
#include "components/boards/colouring/PictureArea.h"
#include "components/boards/drawing/BoardPicture.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "server/NetworkController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(PictureColoringComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(PictureColoringSaveData, ComponentData, FIELDS(id))
}

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

constexpr auto Kind = ComponentClass::PictureColoringSave;

bool PictureColoringComponent::InitObject(
    const Ref<SceneElement>& element, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
    const Shared<ObjComponentConfig::ComponentData>& record) {
    return record.As<Data>() && PAEditorComponentExtension::InitObject<PictureColoringComponent>(
                                    Kind, element, box, icon, record, TriggerType::Click,
                                    PAEditorComponentExtension::WhenLeft::SwitchIconOff);
}

void PictureColoringComponent::Play() {
    if (!std::exchange(m_isPlay, true))
        Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::DrawPaintView_Close,
                                              {this, &PictureColoringComponent::OnPageClosed});
    Emvc::Inst()->EventBus()->Broadcast(
        GameCustomEvent::DrawPaintView_Open,
        std::vector<Any>{Vector2(), std::string(data->id),
                         Callback<std::string>(this, &PictureColoringComponent::GetDrawTexture)});
    Destroy(camera_);
    if (auto area = Node::FindBehaviour<PictureArea>())
        camera_ = BoardCamera::Look(&ThisNode(), &area->ThisNode());
}

void PictureColoringComponent::OnPageClosed() {
    if (!std::exchange(m_isPlay, false))
        return;
    Emvc::RemoveListener(GameCustomEvent::DrawPaintView_Close,
                         Callback<>{this, &PictureColoringComponent::OnPageClosed});
    Destroy(camera_);
    EnterClickTriggerExit(); // the next tap opens it again
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->OfferAgain();
}
void PictureColoringComponent::Destroyed() {
    if (!m_isPlay)
        return;
    m_TriggerExtendComponent = nullptr; // nobody is offered what goes
    OnPageClosed();
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::DrawPaintView_Close);
}

void PictureColoringComponent::GetDrawTexture(const std::string& path) {
    constexpr int Colouring = 1; // not a drawing
    DownLoadTexture(path, {this, [=, this] {
                               NetworkController::GetInstance()->DrawPointFunc(
                                   path, selement()->guid, Colouring);
                           }});
}
void PictureColoringComponent::DownLoadTexture(const std::string& path,
                                               const Callback<>& callback) {
    ThisNode().GetOrAdd<BoardPicture>()->Show(path, callback);
}
