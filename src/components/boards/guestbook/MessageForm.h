// MessageForm: the page of a message board, to write a line or to read them all. RoomMessageListItem is one of those:
// who may manage it sees buttons to delete it and to put it first.
#pragma once

#include "core/module/MoxForm.h"
#include "core/util/Latest.h"

namespace engine {
class Button;
class InputField;
class Label;
class ListRow;
class ListView;
} // namespace engine
class MessagePanObject;

class MessageForm final : public MoxForm {
    DESCRIBED(MessageForm)

    static Ref<MessageForm> Instance() { return *instance_; } // none while it is closed
    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    void AddMessage(const Ref<MessagePanObject>& board);
    void CheckMessage(const Ref<MessagePanObject>& board);

    // A Chinese character weighs 2, a letter 1; a message weighs 100 at most.
    static int CalculatePlaces(const std::string& text);
    static bool IsCompliance(const std::string& text);

    void Write() { AddMessage(buildobject); } // in place of reading
    void Load();
    void Send();
    void ClearInput();
    void OnClickClose();
    void DeleteMessage(const std::string& id);
    void TopMessage(const std::string& id);

protected:
    void OnAwake() override;
    void OnUpdate() override;

private:
    void Open(const Ref<MessagePanObject>& board, bool writes);
    void SaveDecorationMessage(const std::string& text);
    void Show(const Json& list);
    static void ShowChanged(); // the messages have
    enum class Move { Away, ToTop };
    void Manage(const char* path, const std::string& id, Move where);
    static Json Moved(const Json& messages, const std::string& id, Move where);
    Ref<engine::ListRow> OnGetMessage(const Ref<engine::ListView>& list, int index);

    static inline PerWorld<Ref<MessageForm>> instance_;
    Ref<MessagePanObject> buildobject;
    Json messages_ = Json::Array();
    std::string refused_; // the message that was to be moved or deleted
    Latest asked_{this};

    // From the template.
    Ref<Node> messagepan, inputpan, Quiet, Failed;
    Ref<engine::InputField> messageinput;
    Ref<engine::Button> editorbtn;
    Ref<engine::ListView> rectmain;
};

namespace Mox_HL {

class RoomMessageListItem final : public Behaviour {
    DESCRIBED(RoomMessageListItem)

    void Init(const Ref<MessageForm>& page, const Json& message, int index);
    void OnDelete() { page_->DeleteMessage(id_); }
    void OnTop() { page_->TopMessage(id_); }

private:
    Ref<MessageForm> page_;
    std::string id_;
    Ref<engine::Label> ranltext, Content, Author;
    Ref<Node> deletebtn, topbtn;
};

} // namespace Mox_HL
