// ModellingCard: a friend on the plaza: how they feel, and their board, on which friends write.
#pragma once

#include "net/http/UntilThere.h"

class CommentList;
class CommentScrollView;
class PersonUserInfoItem;
namespace engine {
class InputField;
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

class ModellingCard final : public Behaviour {
    DESCRIBED(ModellingCard)

    void ShowUser(const Ref<PersonUserInfoItem>& person);
    void AddLeaveMessage();
    void PickEmoji();

protected:
    void Created() override;
    void Disabled() override;
    void LateFrame() override;

private:
    void SetSelfInfo();
    void AskForBoard();
    void CloseEmoji();
    bool IsTapElsewhere() const; // whether a finger is beside the emoji
    float Covered() const;       // of this card's foot, by the keyboard or the emoji

    Ref<PersonUserInfoItem> person_;
    Ref<engine::Picture> photo;
    Ref<engine::Label> NameText, stateandTimeText, Since, Content;
    Ref<engine::InputField> MP_InputField;
    Ref<CommentScrollView> Board;
    Ref<Node> Foot; // where one writes
    bool isSending_ = false, emojiPut = false, isBoardThere_ = false;
    UntilThere board_{this};
};

class CommentScrollView final : public Behaviour {
    DESCRIBED(CommentScrollView)

    void OnClick(const List<Shared<CommentList>>& entries); // they replace what is there
    void OnClick(const Shared<CommentList>& entry);         // one more, which it shows

protected:
    void Created() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    List<Shared<CommentList>> entries_;
    Ref<engine::ListView> list_;
};
