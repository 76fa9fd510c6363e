/*
 * Lets a user write on a board and shows the text to the others in the room. Play opens the page
 * with the present text; the page hands the result to ExcuteHandleEvent, which shows it here and
 * sends it with the guid of the element. On the other side NetSync finds the board by that guid.
 * Own and received texts both go through WriteText, so the same limit holds for both.
 */
#include "components/boards/writing/WriteCharComponent.h"

#include "components/boards/BoardPlace.h"
#include "components/boards/RoomBoards.h"
#include "components/boards/writing/WriteCharController.h"
#include "components/boards/writing/WriteCharMono.h"
#include "components/framework/SceneElement.h"
#include "engine/ui/Label.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

DESCRIBE(WriteCharComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(WriteCharSaveData, ComponentData, FIELDS(pos, rot, actionName, actionDesc, actionIcon))
}

void WriteCharComponent::Share() {
    SharedKeys::Hear<Protos::WriteCharClient>("WriteCharClient", &WriteCharComponent::NetSync);
}
void WriteCharComponent::NetSync(const Protos::WriteCharClient& message, const SharedBy& by) {
    // The test for lateness is left out for the initial state and applies to later messages.
    if (!by.isInitial && RoomBoards::GetInstance()->ComesTooLate("WriteCharClient", message.Guid))
        return;
    // A message for an element that isn't found, or that has no board, is dropped.
    auto element = SceneElement::Find(message.Guid);
    if (auto board = element ? element->Get<WriteCharComponent>() : nullptr)
        board->WriteText(message.Content);
}

void WriteCharComponent::Created() {
    auto place = ThisNode().FindDeep("pm");
    // Inactive nodes are searched too, as the label may be hidden already. Without a label the
    // board neither opens its page nor shows a text.
    m_textpro = place ? place->GetBelow<engine::Label>(Inactive::Include) : nullptr;
    if (!m_textpro)
        return;
    m_textpro->SetReadsTags(false); // other users write it
    m_textpro->ThisNode().SetActive(false);
}

// -- The user writes -------------------------------------------------------------------------------------------------

void WriteCharComponent::Play() {
    if (!m_textpro)
        return;
    constexpr float FontSize = 90;
    ExcuteAnimator();
    OpenPage(
        GameCustomEvent::WriteCharView_Open, GameCustomEvent::WriteCharView_Close,
        WriteCharController::Opening{.size = FontSize,
                                     .text = m_textpro->Text(),
                                     .written = {this, &WriteCharComponent::ExcuteHandleEvent}});
    // The page has to be open before its input can be looked up, so this comes after OpenPage.
    if (auto page = Newest<WriteCharMono>())
        LookThrough(page->ThisNode().FindDeep("Slate"));
}
void WriteCharComponent::OnLeft() { BoardPlace::Leave(); }
void WriteCharComponent::ExcuteAnimator() {
    BoardPlace::Take(selement(), data->pos, data->rot, data->actionDesc);
}
void WriteCharComponent::ExcuteHandleEvent(const std::string& text) {
    WriteText(text);
    // The text is sent uncut; whoever receives it shortens it in WriteText.
    NetworkController::GetInstance()->WriteCharFun(text, selement()->guid);
}

void WriteCharComponent::WriteText(const std::string& text) {
    if (!m_textpro)
        return;
    constexpr std::size_t Most = 400; // more than fits on a board; others may send any length
    // Created has hidden the label, so the first text has to bring it up. An empty text does so
    // too.
    m_textpro->ThisNode().SetActive(true);
    m_textpro->SetText(engine::SubstringInUtf16(text, 0, Most));
}
