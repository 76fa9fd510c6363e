// InputAndEmojiNode: the bar at the foot of the feed's pages in which one writes comments, above the keyboard or the
// emoji. Whoever wants to know what is written says so by an event:
//
//   Watcher::Dispatch(InputAndEmojiNode::setInputCallbackandsetPlaceholder, send, true, Translated("说点什么"));
//   Watcher::Dispatch(InputAndEmojiNode::setActivateInputField);
#pragma once

#include "core/events/Watcher.h"

namespace engine {
class InputField;
class Label;
} // namespace engine
class DTEmojiSelectList;

class InputAndEmojiNode final : public Behaviour {
    DESCRIBED(InputAndEmojiNode)

    // Who gets what is sent, whether also the next ones, and what stands in the empty field.
    static constexpr Event<Callback<std::string>, bool, std::string>
        setInputCallbackandsetPlaceholder{"setInputCallbackandsetPlaceholder"};
    static constexpr Event<> setActivateInputField{"setActivateInputField"};
    // What the next text answers, for its Draft: a post, or somebody there.
    static constexpr Event<std::string> writesAbout{"writesAbout"};

    // By the page that has it, once. What is `above` ends where the bar begins.
    void Init(const List<Ref<Node>>& above);
    void SetActive(const bool& isshow);
    void SetTypeAndPlaceholder(const Callback<std::string>& callback, const bool& iscache,
                               const std::string& placeholder);
    void ActivateInputField();
    void WriteAbout(const std::string& about);

    void EmojiClick();
    void FaSongClick();
    void MaskClick(); // ends it; the text stays

protected:
    void Created() override;
    void LateFrame() override;

private:
    // False while another post lies over this one.
    bool IsInFront() const { return ThisNode().Parent()->IsActive(); }
    void SetEmojiSelectListActive(bool isshow);
    void OnSelect();

    // From the template.
    Ref<engine::InputField> inputField;
    Ref<engine::Label> inputField_Placeholder;
    Ref<DTEmojiSelectList> dTEmojiSelectList;
    Ref<Node> fasongBtn, inputMask;

    Callback<std::string> sureCallback;
    bool iscache = true;
    List<Ref<Node>> above_;
    float NodeOignHigh = 0;
};
