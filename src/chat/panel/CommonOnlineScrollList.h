// CommonOnlineScrollList: the list of who is in the room. Those who rule it come first, then those who
// hold a microphone seat, for as long as they do.
#pragma once

class CommonChatPushList;
namespace engine {
class Icon;
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

// None: in the order in which they came. Special: a room that is all about its microphone seats.
ENUM(VoiceHouseTyple, None, Normal, Special, soulRoom)

class CommonOnlineScrollList final : public Behaviour {
    DESCRIBED(CommonOnlineScrollList)

    void OnClick(const List<Shared<CommonChatPushList>>& people); // shows them

    VoiceHouseTyple voiceHouseTyple = VoiceHouseTyple::Normal;

protected:
    void Created() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    List<Shared<CommonChatPushList>> CommonList;
    Ref<engine::ListView> list_;
};

// Somebody in it. A tap opens their card.
class CommonOnlineItem final : public Behaviour {
    DESCRIBED(CommonOnlineItem)

    void SetItemData(const Shared<CommonChatPushList>& person);
    void OpenCard();

private:
    Shared<CommonChatPushList> data;
    Ref<engine::Picture> photo;
    Ref<engine::Icon> Typeidentity, volume;
    Ref<engine::Label> txt_name;
};
