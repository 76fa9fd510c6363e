#include "components/boards/writing/WriteCharComponent.h"

#include "components/boards/BoardCamera.h"
#include "components/boards/BoardPlace.h"
#include "components/boards/RoomBoards.h"
#include "components/boards/writing/WriteCharMono.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "engine/ui/Label.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(WriteCharComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(WriteCharSaveData, ComponentData, FIELDS(pos, rot, actionName, actionDesc, actionIcon))
}

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

constexpr auto Kind = ComponentClass::WriteCharSave;

bool WriteCharComponent::InitObject(const Ref<SceneElement>& element,
                                    const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
                                    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
                                    const Shared<ObjComponentConfig::ComponentData>& record) {
    return record.As<Data>() && PAEditorComponentExtension::InitObject<WriteCharComponent>(
                                    Kind, element, box, icon, record, TriggerType::Click,
                                    PAEditorComponentExtension::WhenLeft::SwitchIconOff);
}

void WriteCharComponent::Share() {
    SharedKeys::Hear<Protos::WriteCharClient>("WriteCharClient", &WriteCharComponent::NetSync);
}
void WriteCharComponent::NetSync(const Protos::WriteCharClient& message, const SharedBy& by) {
    if (!by.isInitial && RoomBoards::GetInstance()->IsOver(message.Guid))
        return;
    for (const auto& element : SceneElement::WithComponent(Kind))
        if (element->guid == message.Guid) {
            if (auto board = element->Get<WriteCharComponent>())
                board->WriteText(message.Content);
            return;
        }
}

void WriteCharComponent::Created() {
    auto place = ThisNode().FindDeep("pm");
    m_textpro = place ? place->GetBelow<engine::Label>(Inactive::Include) : nullptr;
    if (!m_textpro)
        return;
    m_textpro->SetReadsTags(false); // others write it
    m_textpro->ThisNode().SetActive(false);
}

// -- The user writes -------------------------------------------------------------------------------------------------

void WriteCharComponent::Play() {
    if (!m_textpro)
        return;
    constexpr float FontSize = 90;
    if (!std::exchange(m_isPlay, true))
        Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::WriteCharView_Close,
                                              {this, &WriteCharComponent::OnPageClosed});
    ExcuteAnimator();
    Emvc::Inst()->EventBus()->Broadcast(
        GameCustomEvent::WriteCharView_Open,
        std::vector<Any>{FontSize, m_textpro->Text(),
                         Callback<std::string>(this, &WriteCharComponent::ExcuteHandleEvent)});
    Destroy(camera_);
    if (auto page = Node::FindBehaviour<WriteCharMono>())
        camera_ = BoardCamera::Look(&ThisNode(), page->ThisNode().FindDeep("Slate"));
}
void WriteCharComponent::ExcuteAnimator() {
    BoardPlace::Take(selement(), data->pos, data->rot, data->actionDesc);
}
void WriteCharComponent::ExcuteHandleEvent(const std::string& text) {
    WriteText(text);
    NetworkController::GetInstance()->WriteCharFun(text, selement()->guid);
}

void WriteCharComponent::OnPageClosed() {
    if (!std::exchange(m_isPlay, false))
        return;
    Emvc::RemoveListener(GameCustomEvent::WriteCharView_Close,
                         Callback<>{this, &WriteCharComponent::OnPageClosed});
    Destroy(camera_);
    BoardPlace::Leave();
    EnterClickTriggerExit(); // the next tap opens it again
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->OfferAgain();
}

// With the board, its page goes too.
void WriteCharComponent::Destroyed() {
    if (!m_isPlay)
        return;
    m_TriggerExtendComponent = nullptr; // nobody is offered what goes
    OnPageClosed();
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::WriteCharView_Close);
}

void WriteCharComponent::WriteText(const std::string& text) {
    if (!m_textpro)
        return;
    constexpr std::size_t Most = 400; // a board holds fewer; somebody may send a book
    m_textpro->ThisNode().SetActive(true);
    m_textpro->SetText(engine::SubstringInUtf16(text, 0, Most));
}
